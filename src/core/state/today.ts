import { create } from 'zustand';

const startOfToday = (): number => new Date().setHours(0, 0, 0, 0);

/** When the day began by the phone's own clock; another moment after midnight, and when she has travelled on. */
export const todayProvider = create(() => ({ start: startOfToday() }));

export function noticeNewDay(): void {
  const start = startOfToday();
  if (start !== todayProvider.getState().start) todayProvider.setState({ start });
}

/** Today, for whatever is drawn by it: a page that was left open overnight is drawn again. */
export const useToday = (): Date => new Date(todayProvider(({ start }) => start));
