import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { localNow } from '../../../core/state/server_clock';
import { daysBetween } from '../../../core/text/ages';
import { parseDateText } from '../../../core/text/dates';

interface TreatmentDay {
  day: number;
  total: number;
  done: number;
}

/** On which day of a treatment somebody is, and how many are behind her with today; null where it has no end. */
export function treatmentDay(
  { start_date, end_date }: Pick<MedicationPlanRow, 'start_date' | 'end_date'>,
  now = localNow(),
): TreatmentDay | null {
  const [start, end] = [parseDateText(start_date), parseDateText(end_date)];
  if (!start || !end || end < start) return null;
  const total = daysBetween(start, end) + 1;
  const done = Math.min(Math.max(daysBetween(start, now) + 1, 0), total);
  return { day: Math.max(done, 1), total, done };
}

/** Shorter ones are meant to end. */
const fewestDays = 28;
/** So long it may take until she has another prescription. */
const daysBefore = 7;

/** Whether a medicine that may be one for life is about to run out: for high blood pressure or diabetes, it must not. */
export const isRunningOut = ({ day, total }: TreatmentDay): boolean =>
  total >= fewestDays && total - day < daysBefore;

type Course = Pick<MedicationPlanRow, 'medication_name' | 'strength' | 'start_date' | 'end_date'>;

const isSameMedicine = (one: Course, other: Course): boolean =>
  one.medication_name === other.medication_name && one.strength === other.strength;

/** Whether she has the same medicine for longer already. */
export const isRenewed = (plan: Course, plans: readonly Course[]): boolean =>
  plans.some(
    (other) => isSameMedicine(plan, other) && (other.end_date ?? '9999') > (plan.end_date ?? '9999'),
  );

/** Whether it begins when the tablets of an earlier prescription have run out. */
export const isRenewal = (plan: Course, plans: readonly Course[]): boolean =>
  plans.some(
    (other) =>
      other !== plan &&
      isSameMedicine(plan, other) &&
      !!other.end_date &&
      !!plan.start_date &&
      other.end_date <= plan.start_date,
  );
