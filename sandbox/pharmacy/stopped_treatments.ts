import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import { isTakenNow } from '../record/running_treatment';

/** Ends what was begun from lines of a prescription that no longer hold. */
export function stopTreatments(world: World, patientId: string, itemIds: readonly string[]): void {
  const { medicationPlans } = world.tables;
  const begun = medicationPlans.where(
    (plan) => isTakenNow(plan) && itemIds.includes(plan.prescriptionItemId ?? ''),
  );
  if (begun.length === 0) return;
  for (const { id } of begun) medicationPlans.update(id, { status: 'STOPPED' });
  world.notifySideOf(patientId, { category: 'TREATMENT_STOPPED', titleKey: 'notifTreatmentStopped' });
}

export const stoppedTreatmentDecisions: Record<string, Decision> = {
  resume_treatment: {
    title: 'Let somebody take a medicine again after a side effect',
    subjects: ({ medicationPlans, patients }) =>
      medicationPlans
        .where(({ status }) => status === 'INTERRUPTION_REPORTED')
        .map(({ id, patientId, medicationName }) => ({
          id,
          label: `${patients.get(patientId)?.fullName}: ${medicationName}`,
        })),
    decide: (id, { tables }) => void tables.medicationPlans.update(id, { status: 'ACTIVE' }),
  },
};
