import type { MedicationDoseRow, MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';

/** What is to be taken on a day that the phone's copy was made before, by the hours of each treatment. */
export function plannedDoses(plans: readonly MedicationPlanRow[], day: string): MedicationDoseRow[] {
  const isTaken = ({ start_date, end_date }: MedicationPlanRow) =>
    (!start_date || start_date <= day) && (!end_date || day <= end_date);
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
