import type { StorageName } from './kept_names';
import { askSecureStore, type SealedData, seal, unseal } from './secure_storage';

const isSame = (one: SealedData | undefined, other: SealedData | undefined): boolean =>
  one?.iv.join() === other?.iv.join();

/**
 * Replaces a secure value by what is made of it, and answers that. What another tab writes meanwhile is never lost:
 * the new value is then made once more, of what that tab has written. No tab ever waits for another one, which the
 * phone may have put to sleep.
 */
export async function changeSecure(
  name: StorageName,
  next: (text: string | null) => string | Promise<string>,
): Promise<string> {
  for (;;) {
    const before = await askSecureStore<SealedData | undefined>('values', 'readonly', (values) =>
      values.get(name),
    );
    const plain = before && (await unseal(before));
    const text = plain ? new TextDecoder().decode(plain) : null;
    const changed = await next(text);
    if (changed === text) return text;
    const sealed = await seal(new TextEncoder().encode(changed));
    const found = await askSecureStore<SealedData | undefined>('values', 'readwrite', (values) => {
      const current = values.get(name);
      current.onsuccess = () => {
        if (isSame(current.result, before)) values.put(sealed, name);
      };
      return current;
    });
    if (isSame(found, before)) return changed;
  }
}
