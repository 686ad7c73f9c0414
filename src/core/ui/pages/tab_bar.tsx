import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import styles from './tab_bar.module.css';

export interface Tab<Value extends string = string> {
  value: Value;
  label: string;
  icon?: ReactNode;
}

interface TabBarProps<Value extends string> {
  /** What the tabs are parts of. */
  label: string;
  tabs: readonly Tab<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  /** Names the panels: the tab "a" shows the panel `${id}-a`. */
  id: string;
}

const steps: Record<string, (at: number, count: number) => number> = {
  ArrowRight: (at, count) => (at + 1) % count,
  ArrowLeft: (at, count) => (at + count - 1) % count,
  Home: () => 0,
  End: (_, count) => count - 1,
};

/** The row of tabs itself; `Tabs` and `TabbedPage` put it over its panels. */
export function TabBar<Value extends string>({ label, tabs, value, onChange, id }: TabBarProps<Value>) {
  const bar = useRef<HTMLDivElement>(null);
  // The open tab may be one that a small phone has no room for.
  useLayoutEffect(() => {
    const tab = document.getElementById(`${id}-tab-${value}`);
    if (bar.current && tab) {
      bar.current.scrollLeft = tab.offsetLeft - (bar.current.clientWidth - tab.offsetWidth) / 2;
    }
  }, [id, value]);
  const move = (event: KeyboardEvent<HTMLElement>) => {
    const at = tabs.findIndex((tab) => tab.value === value);
    const next = tabs[steps[event.key]?.(at, tabs.length) ?? -1];
    if (!next) return;
    event.preventDefault();
    onChange(next.value);
    document.getElementById(`${id}-tab-${next.value}`)?.focus();
  };
  return (
    <div ref={bar} className={styles.bar} role="tablist" aria-label={label} onKeyDown={move}>
      {tabs.map((tab) => (
        <button
          key={tab.value}
          type="button"
          role="tab"
          id={`${id}-tab-${tab.value}`}
          className={styles.tab}
          aria-selected={tab.value === value}
          aria-controls={`${id}-${tab.value}`}
          tabIndex={tab.value === value ? 0 : -1}
          onClick={() => onChange(tab.value)}
        >
          {tab.icon}
          {tab.label}
        </button>
      ))}
    </div>
  );
}
