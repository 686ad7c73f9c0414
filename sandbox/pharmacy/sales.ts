import type { Caller } from '../engine/caller';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { isInHospital, wasInHospital } from '../permissions/care_of_stays';
import { isTakenNow } from '../record/running_treatment';
import type { Tables } from '../tables';
import { keepDosesCurrent, lastDose } from './doses';
import { takeFromStock } from './stock';
import type { Dispensation, MedicationPlan, PrescriptionItem } from './tables';

/** Who sells works for a pharmacy that is approved. */
export function mustServe(caller: Caller, { organisations }: Tables, organisationId: string): string {
  const { type, status } = organisations.mustGet(organisationId);
  caller.mustWorkAt(organisationId);
  caller.must(type === 'PHARMACY' && status === 'VERIFIED');
  return caller.mustBeSignedIn();
}

/** Whether a hospital has given a medicine to the end. */
const wasGivenThere = (tables: Tables, { id, patientId, lastDoseAt }: MedicationPlan): boolean =>
  tables.medicationDoses.find(
    ({ planId, scheduledAt, takenAt }) =>
      planId === id &&
      scheduledAt === lastDoseAt &&
      takenAt !== null &&
      wasInHospital(tables, patientId, takenAt),
  ) !== undefined;

/**
 * How much of a line is still to be bought, which is nothing where a hospital has given it. A line of which nothing is left
 * counts as bought.
 */
export function leftToSell(tables: Tables, { id, quantity }: PrescriptionItem): number {
  const plan = tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === id);
  if (plan && wasGivenThere(tables, plan)) return 0;
  const sold = tables.dispensations
    .where(({ itemId }) => itemId === id)
    .reduce((sum, dispensation) => sum + dispensation.quantity, 0);
  return Math.max(0, Math.round((quantity - sold) * 1000) / 1000);
}

/** From when to when somebody takes a medicine for so many days; she begins now, where nothing else is said. */
function courseFrom(
  { tables, clock }: World,
  patientId: string,
  times: string[],
  days: number | null,
  begin = clock.now(),
) {
  const hoursAhead = hoursAheadFor(tables, patientId);
  const lastDoseAt = days ? lastDose(clock, times, days, hoursAhead, begin) : null;
  return {
    startDate: clock.dayOf(begin, hoursAhead),
    endDate: lastDoseAt && clock.dayOf(lastDoseAt, hoursAhead),
    lastDoseAt,
    createdAt: begin,
  };
}

/**
 * Whoever buys a medicine again before it has run out takes the new tablets after the old ones, not both; in a hospital
 * it is given from now on.
 */
function beginOf(
  { tables, clock }: World,
  patientId: string,
  item: PrescriptionItem,
  times: string[],
): string {
  const now = clock.now();
  if (isInHospital(tables, patientId)) return now;
  const isSame = (plan: MedicationPlan) =>
    plan.patientId === patientId &&
    plan.status === 'ACTIVE' &&
    plan.medicationName === item.medicationName &&
    plan.strength === item.strength &&
    plan.reminderTimes.length === times.length;
  const ends = tables.medicationPlans.where(isSame).flatMap(({ lastDoseAt }) => lastDoseAt ?? []);
  const latest = ends.sort().at(-1) ?? '';
  if (latest < now) return now;
  // At other hours the next one mustn't follow at once.
  const apart = 86_400_000 / times.length;
  return new Date(Date.parse(latest) + apart / 2).toISOString();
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
      reminderTimes,
      ...courseFrom(
        world,
        patientId,
        reminderTimes,
        item.durationDays,
        beginOf(world, patientId, item, reminderTimes),
      ),
    })
  );
}

/**
 * Whoever goes home goes on with what was bought for her. What only the ward had is over, and can be bought and begun at
 * home.
 */
export function endWardTreatments({ tables }: World, patientId: string): void {
  const begun = tables.medicationPlans.where(
    (plan) =>
      plan.patientId === patientId && isTakenNow(plan) && wasInHospital(tables, patientId, plan.createdAt),
  );
  for (const plan of begun) {
    const isBought = tables.dispensations.find(({ itemId }) => itemId === plan.prescriptionItemId);
    if (isBought) continue;
    const prescriptionItemId = wasGivenThere(tables, plan) ? plan.prescriptionItemId : null;
    tables.medicationPlans.update(plan.id, { status: 'COMPLETED', prescriptionItemId });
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
