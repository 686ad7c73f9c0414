import { dueAfter, type PregnancySummary } from '../../../contract/maternity/pregnancies';
import { dayFrom, parseDateText } from '../text/dates';

/** The first day of the period from which the weeks of a pregnancy count; null while nobody can know it. */
export function beginningOf({ edd, lmp_date }: PregnancySummary): Date | null {
  const due = parseDateText(edd);
  return due ? dayFrom(due, -dueAfter) : parseDateText(lmp_date);
}
