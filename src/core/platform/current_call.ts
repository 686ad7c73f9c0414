import { create } from 'zustand';

/** The call whose page is showing or being opened. */
export const currentCallProvider = create<{ id: string | null }>(() => ({ id: null }));

export const currentCallId = (): string | null => currentCallProvider.getState().id;

/**
 * Marks the call as the one that shows until the answer is called; a call that has begun since then stays. Its page
 * then lies over the lock, so the backend has to have said that it rings or goes on: anybody can type an address.
 */
export function enterCall(id: string): () => void {
  currentCallProvider.setState({ id });
  return () => {
    if (currentCallId() === id) currentCallProvider.setState({ id: null });
  };
}

/** Whether the lock and the checklist have to keep out of the way. */
export const hasActiveCall = (): boolean => currentCallId() != null;
