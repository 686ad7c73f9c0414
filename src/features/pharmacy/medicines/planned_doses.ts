import type { MedicationDoseRow, MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';

/**
 * What is to be taken on a day that the phone's copy was made before, by the hours of each treatment. An empty battery
 * sets a phone back by years: a treatment goes on from the latest day that has surely come.
 */
export function plannedDoses(
  plans: readonly MedicationPlanRow[],
  day: string,
  latestKnown = day,
): MedicationDoseRow[] {
  const known = day < latestKnown ? latestKnown : day;
  const isTaken = ({ start_date, end_date }: MedicationPlanRow) =>
    (!start_date || start_date <= known) && (!end_date || known <= end_date);
  return plans
    .filter(isTaken)
    .flatMap(({ id: plan_id, patient_id, reminder_times }) =>
      (reminder_times ?? []).map((time) => ({
        id: `${plan_id} ${time}`,
        plan_id,
        patient_id,
        scheduled_at: new Date(`${day}T${time}`).toISOString(),
        status: 'SCHEDULED',
      })),
    )
    .sort((one, other) => (one.scheduled_at < other.scheduled_at ? 1 : -1));
}

/** The backend knows such a dose under another name. */
export const isPlannedHere = ({ id, plan_id }: MedicationDoseRow): boolean => id.startsWith(`${plan_id} `);

/** Also where this phone has planned one of them by itself: such a name it has on each day. */
export const isSameDose = (one: MedicationDoseRow, other: MedicationDoseRow): boolean =>
  (one.id === other.id && !isPlannedHere(one)) ||
  (one.plan_id === other.plan_id && Date.parse(one.scheduled_at) === Date.parse(other.scheduled_at));

const oneDay = 86_400_000;

/**
 * The same doses in the calendar of a phone that is some days off, by how many milliseconds it was behind. Its owner
 * would read that nothing is to be taken today.
 */
export function inOwnCalendar<Dose extends MedicationDoseRow>(
  doses: readonly Dose[],
  behind: number,
): readonly Dose[] {
  const off = Math.round(behind / oneDay) * oneDay;
  if (off === 0) return doses;
  return doses.map((dose) => ({
    ...dose,
    scheduled_at: new Date(Date.parse(dose.scheduled_at) - off).toISOString(),
  }));
}
