import { create } from 'zustand';
import { localNow, realTime } from './server_clock';

function beginningOfToday(): { start: number; really: number } {
  const start = localNow().setHours(0, 0, 0, 0);
  return { start, really: realTime(start).getTime() };
}

/**
 * When the day began by the calendar here, and by the backend's clock; other moments after midnight, when she has
 * travelled on, and once it is known that this phone's clock is wrong.
 */
export const todayProvider = create(beginningOfToday);

export function noticeNewDay(): void {
  const today = beginningOfToday();
  const { start, really } = todayProvider.getState();
  if (today.start !== start || today.really !== really) todayProvider.setState(today);
}

/** Today, for whatever is drawn by it: a page that was left open overnight is drawn again. */
export const useToday = (): Date => new Date(todayProvider(({ start }) => start));
