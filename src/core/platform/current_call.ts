let current: string | null = null;

/** The call whose page is showing or being opened. */
export const currentCallId = (): string | null => current;

/** Marks the call as the one that shows until the answer is called; a call that has begun since then stays. */
export function enterCall(id: string): () => void {
  current = id;
  return () => {
    if (current === id) current = null;
  };
}

/** Whether the lock and the checklist have to keep out of the way. */
export const hasActiveCall = (): boolean => current !== null;
