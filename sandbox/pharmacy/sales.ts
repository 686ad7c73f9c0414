import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import type { Tables } from '../tables';
import { lastDose } from './doses';
import { takeFromStock } from './stock';
import type { Dispensation, MedicationPlan, PrescriptionItem } from './tables';

/** How much of a line is still to be bought. A line of which nothing is left counts as bought. */
export function leftToSell({ dispensations }: Tables, { id, quantity }: PrescriptionItem): number {
  const sold = dispensations
    .where(({ itemId }) => itemId === id)
    .reduce((sum, dispensation) => sum + dispensation.quantity, 0);
  return Math.max(0, Math.round((quantity - sold) * 1000) / 1000);
}

/** Begins the treatment that a line prescribes, once, whoever begins it: the pharmacy by its sale or the patient. */
export function startTreatment(
  { tables, clock }: World,
  itemId: string,
  chosenTimes?: string[],
): Readonly<MedicationPlan> {
  const item = tables.prescriptionItems.mustGet(itemId);
  const { prescriptionId } = tables.prescriptionVersions.mustGet(item.versionId);
  const { patientId } = tables.prescriptions.mustGet(prescriptionId);
  const hoursAhead = hoursAheadFor(tables, patientId);
  const startDate = clock.today({}, hoursAhead);
  const reminderTimes = chosenTimes ?? item.doseTimes;
  const lastDoseAt = item.durationDays ? lastDose(clock, reminderTimes, item.durationDays, hoursAhead) : null;
  return (
    tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === itemId) ??
    tables.medicationPlans.insert({
      patientId,
      prescriptionItemId: itemId,
      medicationName: item.medicationName,
      strength: item.strength,
      form: item.form,
      doseText: item.doseText,
      frequencyText: item.frequencyText,
      source: 'PRESCRIPTION',
      status: 'ACTIVE',
      startDate,
      endDate: lastDoseAt && clock.dayOf(lastDoseAt, hoursAhead),
      lastDoseAt,
      reminderTimes,
      createdAt: clock.now(),
    })
  );
}

/** Without a lot it is taken from those that expire first. */
type SoldLine = Pick<Dispensation, 'itemId' | 'quantity'> & { lotId?: string };

/**
 * Records what a pharmacy has handed out of one prescription. A treatment begins with the first tablets: many people buy
 * the rest when they have the money.
 */
export function recordSale(
  world: World,
  seller: Pick<Dispensation, 'organisationId' | 'userId'>,
  versionId: string,
  lines: SoldLine[],
): void {
  const { tables, clock } = world;
  const at = clock.now();
  const isFirstSale = lines.some(
    ({ itemId }) => !tables.dispensations.find((sold) => sold.itemId === itemId),
  );
  for (const { itemId, lotId, quantity } of lines) {
    const item = tables.prescriptionItems.mustGet(itemId);
    const taken = lotId ? [{ lotId, quantity }] : takeFromStock(world, seller.organisationId, item, quantity);
    for (const part of taken) tables.dispensations.insert({ ...seller, ...part, itemId, at });
  }

  const isBought = (item: PrescriptionItem) => leftToSell(tables, item) === 0;
  const items = tables.prescriptionItems.where((item) => item.versionId === versionId);
  const { prescriptionId } = tables.prescriptionVersions.mustGet(versionId);
  const { patientId, prescriberUserId } = tables.prescriptions.update(prescriptionId, {
    status: items.every(isBought) ? 'DISPENSED' : 'PARTIALLY_DISPENSED',
  });

  const begun = lines.filter(
    ({ itemId }) => !tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === itemId),
  );
  for (const { itemId } of begun) startTreatment(world, itemId);
  if (begun.length > 0) {
    world.notifySideOf(patientId, { category: 'TREATMENT_STARTED', titleKey: 'notifTreatmentStarted' });
  }
  // Also of what was begun in a hospital, or from tablets that she still had.
  if (!isFirstSale) return;
  world.notifyOf(patientId, prescriberUserId, {
    category: 'PHARMACY_PURCHASE_COMPLETED',
    titleKey: 'notifPharmacyPurchaseCompleted',
  });
}
