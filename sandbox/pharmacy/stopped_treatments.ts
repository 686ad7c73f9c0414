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
