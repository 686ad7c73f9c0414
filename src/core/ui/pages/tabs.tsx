import { useId, useState } from 'react';
import { TabBar } from './tab_bar';
import { TabPanels, type TabWithContent } from './tab_panels';

interface TabsProps<Value extends string> {
  /** What the tabs are parts of. */
  label: string;
  tabs: readonly TabWithContent<Value>[];
  initial: NoInfer<Value>;
}

/** Tabs in the middle of a page; `TabbedPage` is for a page that consists of them. */
export function Tabs<Value extends string>({ label, tabs, initial }: TabsProps<Value>) {
  const id = useId();
  const [value, setValue] = useState<Value>(initial);
  return (
    <div>
      <TabBar label={label} tabs={tabs} value={value} onChange={setValue} id={id} />
      <TabPanels tabs={tabs} value={value} id={id} />
    </div>
  );
}
