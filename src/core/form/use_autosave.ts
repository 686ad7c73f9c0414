import { useEffect, useEffectEvent, useRef } from 'react';
import { onPause } from '../platform/app_lifecycle';

/** After the last change it waits this long, so that typing isn't slowed down. */
const quietTime = 500;

/**
 * Hands out what has changed once nothing more changes, and at once when another application covers this one: the
 * phone's camera may leave no memory for the page to live on.
 */
export function useAutosave<Value extends object>(value: Value, save: (value: Value) => void): void {
  const saved = useRef(JSON.stringify(value));
  const text = JSON.stringify(value);
  const saveChanges = useEffectEvent(() => {
    if (saved.current === text) return;
    saved.current = text;
    save(value);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change starts the wait anew
  useEffect(() => {
    const timer = setTimeout(() => saveChanges(), quietTime);
    return () => clearTimeout(timer);
  }, [text]);
  useEffect(() => onPause(() => saveChanges()), []);
}
