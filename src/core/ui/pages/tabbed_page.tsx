import { type ReactNode, useId, useState } from 'react';
import { AppTopBar, type BarActions } from './app_top_bar';
import { TabBar } from './tab_bar';
import { TabPanels, type TabWithContent } from './tab_panels';

interface TabbedPageProps<Value extends string> extends BarActions {
  title: string;
  /** The content of each is a `PageBody`, so that each scrolls by itself. */
  tabs: readonly TabWithContent<Value>[];
  initial: NoInfer<Value>;
  /** Stands below the tabs and stays there, whichever is open. */
  extra?: ReactNode;
}

/** A page whose parts lie side by side. */
export function TabbedPage<Value extends string>({
  title,
  tabs,
  initial,
  extra,
  action,
  menu,
}: TabbedPageProps<Value>) {
  const id = useId();
  const [value, setValue] = useState<Value>(initial);
  return (
    <>
      <AppTopBar
        title={title}
        action={action}
        menu={menu}
        extra={
          <>
            <TabBar label={title} tabs={tabs} value={value} onChange={setValue} id={id} />
            {extra}
          </>
        }
      />
      <TabPanels tabs={tabs} value={value} id={id} holdsPages />
    </>
  );
}
