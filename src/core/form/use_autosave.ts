import { useEffect, useRef } from 'react';
import { contentKey } from '../backend/same_content';

/**
 * Hands out what has changed, letter by letter: the phone's camera may leave no memory for the page to live on. What
 * changes while the last one is still being kept follows together.
 */
export function useAutosave<Value extends object>(
  value: Value,
  save: (value: Value) => Promise<unknown>,
): void {
  const latest = useRef({ value, save, text: '' });
  const saved = useRef<string | null>(null);
  const isSaving = useRef(false);
  const text = contentKey(value);
  useEffect(() => {
    latest.current = { value, save, text };
  });
  useEffect(() => {
    saved.current ??= text;
    async function saveChanges() {
      while (saved.current !== latest.current.text) {
        const now = latest.current;
        saved.current = now.text;
        await now.save(now.value).catch(() => {});
      }
      isSaving.current = false;
    }
    if (isSaving.current) return;
    isSaving.current = true;
    void saveChanges();
  }, [text]);
}
