import { queryOptions } from '@tanstack/react-query';
import { dueAfter, longestPregnancy } from '../../../contract/maternity/pregnancies';
import { signedInUserId } from '../backend/stored_session';
import { readSecureMap, writeSecureMap } from '../offline/secure_map';
import { deleteSecure, readSecure, writeSecure } from '../platform/secure_storage';
import { daysBetween } from '../text/ages';
import { dayFrom, parseDateText } from '../text/dates';

/** Never sent anywhere. Its text is a date alone; whose it is stands beside it. */
const kept = 'tuvela.maternity.lmp';
const ownerOfKept = `${kept}:owner` as const;
/** Where the date of somebody waits who shares the phone with a woman who has entered hers later. */
const beside = (userId: string) => `${kept}:${userId}` as const;

async function readLastPeriod(): Promise<string | null> {
  const userId = signedInUserId();
  if ((await readSecure(ownerOfKept)) === userId) return readSecure(kept);
  const waiting = await readSecureMap(beside(userId));
  return typeof waiting?.date === 'string' ? waiting.date : null;
}

/** The first day of the signed-in woman's last period, at midnight; null when there is none, or none can be read. */
export const lastPeriodDateProvider = queryOptions({
  queryKey: ['last_period_date'],
  queryFn: async () => parseDateText(await readLastPeriod().catch(() => null)),
});

export async function keepLastPeriod(day: string): Promise<void> {
  const userId = signedInUserId();
  const [owner, date] = [await readSecure(ownerOfKept), await readSecure(kept)];
  if (owner && date && owner !== userId) await writeSecureMap(beside(owner), { owner, date });
  // For a moment it is nobody's, so that a phone that stops here shows it to none but her.
  await deleteSecure(ownerOfKept);
  await writeSecure(kept, `${day}T00:00:00.000`);
  await writeSecure(ownerOfKept, userId);
  await deleteSecure(beside(userId));
}

export async function forgetLastPeriod(): Promise<void> {
  const userId = signedInUserId();
  if ((await readSecure(ownerOfKept)) === userId) {
    await deleteSecure(kept);
    await deleteSecure(ownerOfKept);
  }
  await deleteSecure(beside(userId));
}

export interface Term {
  weeks: number;
  days: number;
  estimatedDueDate: Date;
}

/** How far a pregnancy has got; null for a date that can't be that of this one. */
export function termSince(lastPeriod: Date, now: Date): Term | null {
  const pregnancyDays = daysBetween(lastPeriod, now);
  if (pregnancyDays < 0 || pregnancyDays > longestPregnancy) return null;
  return {
    weeks: Math.trunc(pregnancyDays / 7),
    days: pregnancyDays % 7,
    estimatedDueDate: dayFrom(lastPeriod, dueAfter),
  };
}

/** The earliest day that can be chosen. */
export const earliestPeriod = (today: Date): Date => dayFrom(today, -longestPregnancy);
