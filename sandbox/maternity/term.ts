import { dueAfter } from '../../contract/maternity/pregnancies';
import { addDays, daysBetween } from '../engine/days';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import type { Pregnancy } from './tables';

/** What was entered by another method holds; otherwise it follows from the last period. */
export const dueDateOf = ({ dueDate, lmpDate }: Pregnancy): string | null =>
  dueDate ?? (lmpDate && addDays(lmpDate, dueAfter));

/** The day on which a child was born, where her mother lives. */
export const dayOfBirth = ({ tables, clock }: World, patientId: string, deliveredAt: string): string =>
  clock.dayOf(deliveredAt, hoursAheadFor(tables, patientId));

/** The term in whole days, today or on a given day; null while nobody can know it. */
export function termOn(pregnancy: Pregnancy, day: string): number | null {
  const due = dueDateOf(pregnancy);
  return due === null ? null : dueAfter - daysBetween(day, due);
}

/** The same now, or at the birth once there was one. */
export function termOf(world: World, pregnancy: Pregnancy): number | null {
  const { tables, clock } = world;
  const delivery = tables.deliveries.get(pregnancy.id);
  return termOn(pregnancy, dayOfBirth(world, pregnancy.patientId, delivery?.deliveredAt ?? clock.now()));
}
