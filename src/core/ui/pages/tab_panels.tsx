import { Activity, type ReactNode, useState } from 'react';
import { PanelOfTab } from './page_body';
import type { Tab } from './tab_bar';
import styles from './tab_panels.module.css';

export interface TabWithContent<Value extends string = string> extends Tab<Value> {
  content: ReactNode;
}

interface TabPanelsProps<Value extends string> {
  tabs: readonly TabWithContent<Value>[];
  value: Value;
  id: string;
  /** Each content is a `PageBody`. */
  holdsPages?: boolean;
}

/** A panel is built when it is first shown; afterwards it keeps what was typed in it. */
export function TabPanels<Value extends string>({ tabs, value, id, holdsPages }: TabPanelsProps<Value>) {
  const [shown, setShown] = useState<ReadonlySet<Value>>(new Set([value]));
  if (!shown.has(value)) setShown(new Set([...shown, value]));
  return tabs
    .filter((tab) => shown.has(tab.value))
    .map((tab) => {
      const panel = {
        role: 'tabpanel',
        id: `${id}-${tab.value}`,
        'aria-labelledby': `${id}-tab-${tab.value}`,
      };
      return (
        <Activity key={tab.value} mode={tab.value === value ? 'visible' : 'hidden'}>
          <div {...(!holdsPages && panel)} className={styles.panel}>
            <PanelOfTab value={holdsPages ? panel : undefined}>{tab.content}</PanelOfTab>
          </div>
        </Activity>
      );
    });
}
