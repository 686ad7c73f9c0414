import { create } from 'zustand';

const backGuards = new Set<() => boolean>();
const workGuards = new Set<() => boolean>();
const covers = create<{ count: number }>(() => ({ count: 0 }));

/**
 * While it answers true, going back does nothing else: a request still runs, a question is asked first. What is being
 * saved goes before the question whether to leave without saving.
 */
export function guardBack(guard: () => boolean, isWork = false): () => void {
  const guards = isWork ? workGuards : backGuards;
  guards.add(guard);
  return () => guards.delete(guard);
}

/** Whether an open page waits for the answer to something that it sends. */
export const isSending = (): boolean => [...workGuards].some((guard) => guard());

/** Nobody goes back, and no page is asked, while something such as a lock lies over all of them. */
export function holdBack(): () => void {
  covers.setState(({ count }) => ({ count: count + 1 }));
  return () => covers.setState(({ count }) => ({ count: count - 1 }));
}

export const arePagesCovered = (): boolean => covers.getState().count > 0;

/** Runs once the pages can be seen again. */
export const onPagesUncovered = (run: () => void): (() => void) =>
  covers.subscribe(({ count }) => {
    if (count === 0) run();
  });

/** Asks the guards in their order; true where going back does nothing else. */
export const isHeldBack = (): boolean =>
  arePagesCovered() || [...workGuards, ...backGuards].some((guard) => guard());
