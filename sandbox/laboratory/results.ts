import { mayWork } from '../engine/at_work';
import type { PatientNews, World } from '../engine/world';
import { teamOfStay } from '../permissions/care_of_stays';
import type { Tables } from '../tables';
import type { LabLimits, LabOrder, LabResult, ResultCorrection } from './tables';

type Entered = Pick<LabResult, 'itemId' | 'valueNumeric'> &
  Partial<LabLimits & Pick<LabResult, 'id' | 'valueText' | 'unit' | 'correctionReason'>>;

const isOutside = (value: number | null, low: number | null, high: number | null): boolean =>
  value !== null && ((low !== null && value < low) || (high !== null && value > high));

function flagOf(value: number | null, { referenceLow: low, referenceHigh: high }: LabLimits) {
  if (value === null || (low === null && high === null)) return 'NOT_APPLICABLE';
  if (!isOutside(value, low, high)) return 'NORMAL';
  return low !== null && value < low ? 'LOW' : 'HIGH';
}

const versionsOf = ({ labResults }: Tables, itemId: string) =>
  labResults.where((result) => result.itemId === itemId).sort((one, other) => other.version - one.version);

/** What the laboratory has entered last, validated or not. */
export const latestResultOf = (tables: Tables, itemId: string): Readonly<LabResult> | undefined =>
  versionsOf(tables, itemId)[0];

/** What the laboratory answers for at present. */
export const validResultOf = (tables: Tables, itemId: string): Readonly<LabResult> | undefined =>
  versionsOf(tables, itemId).find(({ status }) => status === 'VALIDATED');

/** Enters the next version of a result and judges it by the laboratory's limits. Nobody else sees it yet. */
export function enterResult({ tables, clock }: World, entered: Entered): Readonly<LabResult> {
  const limits = { referenceLow: null, referenceHigh: null, criticalLow: null, criticalHigh: null };
  const result = { valueText: null, unit: null, correctionReason: null, ...limits, ...entered };
  return tables.labResults.insert({
    ...result,
    version: (latestResultOf(tables, entered.itemId)?.version ?? 0) + 1,
    status: 'PRELIMINARY',
    flag: flagOf(result.valueNumeric, result),
    isCritical: isOutside(result.valueNumeric, result.criticalLow, result.criticalHigh),
    enteredAt: clock.now(),
    validatedAt: null,
  });
}

/** What the laboratory has answered for before that one, the newest first. */
export const replacedBy = (tables: Tables, { itemId, version }: Readonly<LabResult>): Readonly<LabResult>[] =>
  versionsOf(tables, itemId).filter((each) => each.status === 'VALIDATED' && each.version < version);

export const writtenValue = ({ valueNumeric, valueText, unit }: Readonly<LabResult>): string =>
  [valueNumeric === null ? valueText : String(valueNumeric).replace('.', ','), unit]
    .filter(Boolean)
    .join(' ');

/**
 * Who has to act on a critical result at once: whoever ordered the test may be at home while others watch the patient.
 * Where she may not act any more, everybody who cares for the patient is asked.
 */
export function mustActOn(world: World, { prescriberUserId, patientId }: Readonly<LabOrder>): string[] {
  const team = teamOfStay(world.tables, patientId);
  const careTeam = world.careTeamOf(patientId, 'LAB_RESULTS');
  if (!mayWork(world.tables, prescriberUserId)) return careTeam;
  return [...new Set([prescriberUserId, ...careTeam.filter((userId) => team.includes(userId))])];
}

/** Lets the patient see a result, and tells her, whoever ordered the test and those who have to act on it. */
export function validateResult(world: World, resultId: string): void {
  const { tables, clock } = world;
  const result = tables.labResults.mustGet(resultId);
  const replaced = replacedBy(tables, result);
  tables.labResults.update(resultId, { status: 'VALIDATED', validatedAt: clock.now() });
  const order = orderOf(tables, result.itemId);
  const { patientId, prescriberUserId } = order;
  const alarmed = result.isCritical ? mustActOn(world, order) : [];
  const news =
    replaced.length > 0
      ? ({ category: 'LAB_RESULT_CORRECTED', titleKey: 'notifLabResultCorrected' } as const)
      : ({ category: 'LAB_RESULT_AVAILABLE', titleKey: 'notifLabResultAvailable' } as const);
  // She may be on her way to a hospital for a value that was never hers.
  const isUrgent = [result, ...replaced].some(({ isCritical }) => isCritical);
  world.notifySideOf(patientId, { ...news, priority: isUrgent ? 'critical' : 'normal' });
  for (const userId of alarmed) {
    world.notifyOf(patientId, userId, {
      category: 'LAB_CRITICAL_UNACKNOWLEDGED',
      titleKey: 'notifLabCriticalUnacknowledged',
      priority: 'critical',
    });
  }
  if (!replaced.some(({ isCritical }) => isCritical)) {
    if (!result.isCritical) tellPrescriber(world, patientId, prescriberUserId, news);
    return;
  }
  // They may be treating her for a value that was never hers.
  const seenBy = replaced.flatMap(({ id }) => tables.resultAcknowledgements.get(id)?.userId ?? []);
  for (const userId of new Set([prescriberUserId, ...seenBy])) {
    if (!alarmed.includes(userId)) tellOfCorrection(world, resultId, userId);
  }
}

/** Once for all results of a patient that come within an hour, and as long as she may read them. */
function tellPrescriber(world: World, patientId: string, userId: string, news: PatientNews): void {
  const since = world.clock.now({ hours: -1 });
  const isToldAlready = world.tables.notifications.find(
    (line) =>
      line.userId === userId &&
      line.category === news.category &&
      line.payload.patient_id === patientId &&
      line.createdAt > since,
  );
  if (isToldAlready || !world.careTeamOf(patientId, 'LAB_RESULTS').includes(userId)) return;
  world.notifyOf(patientId, userId, news);
}

/** The new value stands in her list until she has seen it, also when nothing is wrong with it. */
export function tellOfCorrection(world: World, resultId: string, userId: string): void {
  const { resultCorrections, labResults } = world.tables;
  const isTold = (each: ResultCorrection) => each.resultId === resultId && each.userId === userId;
  if (resultCorrections.find(isTold)) return;
  resultCorrections.insert({ resultId, userId, seenAt: null });
  world.notifyOf(orderOf(world.tables, labResults.mustGet(resultId).itemId).patientId, userId, {
    category: 'LAB_CRITICAL_UNACKNOWLEDGED',
    titleKey: 'notifLabResultCorrected',
    priority: 'urgent',
  });
}

export const orderOf = ({ labOrders, labOrderItems }: Tables, itemId: string): Readonly<LabOrder> =>
  labOrders.mustGet(labOrderItems.mustGet(itemId).orderId);

export function statusOf(tables: Tables, { id, cancelledAt }: Readonly<LabOrder>): string {
  if (cancelledAt) return 'CANCELLED';
  const items = tables.labOrderItems.where(({ orderId }) => orderId === id);
  const resulted = items.filter((item) => validResultOf(tables, item.id));
  if (resulted.length === 0) return 'ORDERED';
  return resulted.length === items.length ? 'RESULTED' : 'PARTIALLY_RESULTED';
}
