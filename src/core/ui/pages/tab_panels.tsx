import { Activity, type ReactNode, useState } from 'react';
import type { Tab } from './tab_bar';
import styles from './tab_panels.module.css';

export interface TabWithContent<Value extends string = string> extends Tab<Value> {
  content: ReactNode;
}

interface TabPanelsProps<Value extends string> {
  tabs: readonly TabWithContent<Value>[];
  value: Value;
  id: string;
}

/** A panel is built when it is first shown; afterwards it keeps what was typed in it. */
export function TabPanels<Value extends string>({ tabs, value, id }: TabPanelsProps<Value>) {
  const [shown, setShown] = useState<ReadonlySet<Value>>(new Set([value]));
  if (!shown.has(value)) setShown(new Set([...shown, value]));
  return tabs
    .filter((tab) => shown.has(tab.value))
    .map((tab) => (
      <Activity key={tab.value} mode={tab.value === value ? 'visible' : 'hidden'}>
        <div
          role="tabpanel"
          id={`${id}-${tab.value}`}
          aria-labelledby={`${id}-tab-${tab.value}`}
          className={styles.panel}
        >
          {tab.content}
        </div>
      </Activity>
    ));
}
