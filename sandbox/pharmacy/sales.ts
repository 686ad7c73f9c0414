import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { isTakenNow } from '../record/running_treatment';
import type { Tables } from '../tables';
import { keepDosesCurrent, lastDose } from './doses';
import { takeFromStock } from './stock';
import type { Dispensation, MedicationPlan, PrescriptionItem } from './tables';

/** How much of a line is still to be bought. A line of which nothing is left counts as bought. */
export function leftToSell({ dispensations }: Tables, { id, quantity }: PrescriptionItem): number {
  const sold = dispensations
    .where(({ itemId }) => itemId === id)
    .reduce((sum, dispensation) => sum + dispensation.quantity, 0);
  return Math.max(0, Math.round((quantity - sold) * 1000) / 1000);
}

/** From when to when somebody takes a medicine who begins now, and takes it for so many days. */
function courseFrom({ tables, clock }: World, patientId: string, times: string[], days: number | null) {
  const hoursAhead = hoursAheadFor(tables, patientId);
  const lastDoseAt = days ? lastDose(clock, times, days, hoursAhead) : null;
  return {
    startDate: clock.today({}, hoursAhead),
    endDate: lastDoseAt && clock.dayOf(lastDoseAt, hoursAhead),
    lastDoseAt,
    createdAt: clock.now(),
  };
}

/** Begins the treatment that a line prescribes, once, whoever begins it: the pharmacy by its sale or the patient. */
export function startTreatment(
  world: World,
  itemId: string,
  chosenTimes?: string[],
): Readonly<MedicationPlan> {
  const { tables } = world;
  const item = tables.prescriptionItems.mustGet(itemId);
  const { prescriptionId } = tables.prescriptionVersions.mustGet(item.versionId);
  const { patientId } = tables.prescriptions.mustGet(prescriptionId);
  const reminderTimes = chosenTimes ?? item.doseTimes;
  const begun = tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === itemId);
  // Who chooses her own hours takes it herself from now on.
  const isLeftToHer = begun?.isGivenOnWard && chosenTimes !== undefined;
  if (begun && !isLeftToHer) return begun;
  if (begun) endOnWard(world, begun);
  return tables.medicationPlans.insert({
    patientId,
    prescriptionItemId: itemId,
    medicationName: item.medicationName,
    strength: item.strength,
    form: item.form,
    doseText: item.doseText,
    frequencyText: item.frequencyText,
    source: 'PRESCRIPTION',
    status: 'ACTIVE',
    reminderTimes,
    ...courseFrom(world, patientId, reminderTimes, item.durationDays),
  });
}

/** What the nurses have given is over; the line of the prescription can be bought and begun at home. */
const endOnWard = ({ tables }: World, { id }: MedicationPlan) =>
  tables.medicationPlans.update(id, { status: 'COMPLETED', prescriptionItemId: null });

/** Whoever goes home takes what was bought for her, and no longer what only the ward had. */
export function endWardTreatments(world: World, patientId: string): void {
  const { medicationPlans, dispensations } = world.tables;
  const given = medicationPlans.where(
    (plan) => plan.patientId === patientId && plan.isGivenOnWard === true && isTakenNow(plan),
  );
  for (const plan of given) {
    const isBought = dispensations.find(({ itemId }) => itemId === plan.prescriptionItemId);
    if (isBought) medicationPlans.update(plan.id, { isGivenOnWard: false });
    else endOnWard(world, plan);
  }
}

/** Whoever buys the rest after the last planned day takes it from then on, for as long as it lasts. */
function resumeTreatment(world: World, plan: MedicationPlan, { itemId, quantity }: SoldLine): void {
  const { medicationPlans, prescriptionItems } = world.tables;
  const item = prescriptionItems.mustGet(itemId);
  const days = item.durationDays && Math.ceil((item.durationDays * quantity) / item.quantity);
  const course = courseFrom(world, plan.patientId, plan.reminderTimes, days);
  medicationPlans.update(plan.id, { status: 'ACTIVE', ...course });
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

  keepDosesCurrent(world);
  let hasBegun = false;
  for (const line of lines) {
    const plan = tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === line.itemId);
    if (plan && plan.status !== 'COMPLETED') continue;
    if (plan) resumeTreatment(world, plan, line);
    else startTreatment(world, line.itemId);
    hasBegun = true;
  }
  if (hasBegun) {
    world.notifySideOf(patientId, { category: 'TREATMENT_STARTED', titleKey: 'notifTreatmentStarted' });
  }
  // Also of what was begun in a hospital, or from tablets that she still had.
  if (!isFirstSale) return;
  world.notifyOf(patientId, prescriberUserId, {
    category: 'PHARMACY_PURCHASE_COMPLETED',
    titleKey: 'notifPharmacyPurchaseCompleted',
  });
}
