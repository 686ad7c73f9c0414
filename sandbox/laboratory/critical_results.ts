import type { WorklistRow } from '../../contract/workspace/worklist';
import type { Caller } from '../engine/caller';
import type { World } from '../engine/world';
import { closeAfterStay, openAfterStay } from '../permissions/after_stay';
import type { Tables } from '../tables';
import {
  latestResultOf,
  mustActOn,
  orderOf,
  replacedBy,
  tellOfCorrection,
  validResultOf,
  writtenValue,
} from './results';
import type { LabResult } from './tables';

/** In minutes after its validation: when whoever ordered the test is reminded, and when others have to act. */
const reminderAfter = 30;
const escalationAfter = 60;

/** The critical values that hold and that nobody has acknowledged, with the tests that they belong to. */
const openCriticalResults = (tables: Tables) =>
  tables.labOrderItems.all().flatMap((item) => {
    const result = validResultOf(tables, item.id);
    const isOpen = result?.isCritical && !tables.resultAcknowledgements.get(result.id);
    return isOpen ? [{ item, result, order: orderOf(tables, item.id) }] : [];
  });

/** The values that have replaced a critical one, for whoever acted on that and hasn't seen them. */
const openCorrections = (tables: Tables) =>
  tables.resultCorrections.where(({ resultId, seenAt }) => {
    const { itemId } = tables.labResults.mustGet(resultId);
    return seenAt === null && validResultOf(tables, itemId)?.id === resultId;
  });

/** Whoever has to act on such a value can open the record until she has seen it, also when the patient has gone home. */
export function keepRecordsOpen(world: World): void {
  const { tables } = world;
  const awaited = [
    ...openCriticalResults(tables).map(({ order }) => [order.patientId, order.prescriberUserId] as const),
    ...openCorrections(tables).map(({ resultId, userId }) => {
      const { patientId } = orderOf(tables, tables.labResults.mustGet(resultId).itemId);
      return [patientId, userId] as const;
    }),
  ].filter(([patientId]) => !tables.patients.get(patientId)?.hasDied);
  for (const [patientId, userId] of awaited) openAfterStay(world, patientId, userId);
  closeAfterStay(world, ({ patientId, granteeUserId }) =>
    awaited.some(([ofPatient, userId]) => ofPatient === patientId && userId === granteeUserId),
  );
}

/**
 * Reminds whoever ordered a test of its critical value, and then tells her patient's care team. It happens by itself
 * every minute; whoever looks at such values does it first.
 */
export function keepCriticalResultsCurrent(world: World): void {
  const { tables, clock } = world;
  const { criticalReminders } = tables;
  keepRecordsOpen(world);
  const [toRemind, toEscalate] = [reminderAfter, escalationAfter].map((minutes) =>
    clock.now({ minutes: -minutes }),
  );
  for (const { result, order } of openCriticalResults(tables)) {
    const { id, validatedAt } = result;
    if (!validatedAt || !toRemind || !toEscalate || validatedAt > toRemind) continue;
    // It is still to be read, but nothing can be done about it.
    if (tables.patients.get(order.patientId)?.hasDied) continue;
    const reminder = criticalReminders.get(id);
    if (!reminder) {
      criticalReminders.insert({ id, remindedAt: clock.now(), escalatedAt: null });
      world.notifyOf(order.patientId, order.prescriberUserId, {
        category: 'LAB_CRITICAL_UNACKNOWLEDGED',
        titleKey: 'notifLabCriticalUnacknowledged',
        priority: 'critical',
      });
    }
    if (reminder?.escalatedAt || validatedAt > toEscalate) continue;
    criticalReminders.update(id, { escalatedAt: clock.now() });
    world.notifyCareTeam(order.patientId, 'LAB_RESULTS', {
      category: 'LAB_CRITICAL_ESCALATION',
      titleKey: 'notifLabCriticalEscalation',
      priority: 'critical',
    });
  }
}

const isEscalated = ({ criticalReminders }: Tables, resultId: string): boolean =>
  (criticalReminders.get(resultId)?.escalatedAt ?? null) !== null;

/** Whoever was told at once; after too long a silence, also who else cares for the patient. */
function mayAcknowledge(caller: Caller, world: World, { id, itemId }: Readonly<LabResult>): boolean {
  const order = orderOf(world.tables, itemId);
  if (!caller.isVerifiedProfessional()) return false;
  if (caller.userId && mustActOn(world, order).includes(caller.userId)) return true;
  return isEscalated(world.tables, id) && caller.caresFor(order.patientId, 'LAB_RESULTS');
}

/** Says of which test a value is, and which dangerous one it has replaced. */
export function sentenceOf(tables: Tables, result: Readonly<LabResult>): string {
  const before = replacedBy(tables, result).find(({ isCritical }) => isCritical);
  const corrected = before ? ` (corrigé, avant : ${writtenValue(before)})` : '';
  return `${tables.labOrderItems.mustGet(result.itemId).testName} : ${writtenValue(result)}${corrected}`;
}

interface ResultAlert {
  id: string;
  /** None for a laboratory, which doesn't see her record. */
  patientId: string | null;
  patient: string | null;
  severity: 'CRITICAL' | 'URGENT';
  raisedAt: string;
  why: string;
  isEscalated: boolean;
}

/** The critical results that wait for the caller, and what has replaced one on which she has acted. */
export function resultAlerts(caller: Caller, world: World): (ResultAlert & { patientId: string })[] {
  keepCriticalResultsCurrent(world);
  const { tables } = world;
  const alertOf = (result: Readonly<LabResult>) => {
    const { patientId } = orderOf(tables, result.itemId);
    return {
      patientId,
      patient: tables.patients.get(patientId)?.fullName ?? null,
      raisedAt: result.validatedAt ?? '',
      why: sentenceOf(tables, result),
      isEscalated: isEscalated(tables, result.id),
    };
  };
  const critical = openCriticalResults(tables).flatMap(({ result }) =>
    mayAcknowledge(caller, world, result)
      ? { ...alertOf(result), id: result.id, severity: 'CRITICAL' as const }
      : [],
  );
  const corrected = openCorrections(tables).filter(({ userId }) => userId === caller.userId);
  return [
    ...critical,
    ...corrected.map(({ id, resultId }) => ({
      ...alertOf(tables.labResults.mustGet(resultId)),
      id,
      severity: 'URGENT' as const,
    })),
  ];
}

/** Also what corrects a critical value: until then somebody is treated for one that was never hers. */
export const isUrgentToValidate = (tables: Tables, { isCritical, itemId }: Readonly<LabResult>): boolean =>
  isCritical || validResultOf(tables, itemId)?.isCritical === true;

/** The values that nobody outside the laboratory knows of until the caller has validated them. */
export const valuesToValidate = (caller: Caller, tables: Tables): ResultAlert[] =>
  tables.labResults
    .where((result) => result.status === 'PRELIMINARY' && isUrgentToValidate(tables, result))
    .flatMap((result) => {
      const { organisationId, patientId, code, cancelledAt } = orderOf(tables, result.itemId);
      const isCurrent = latestResultOf(tables, result.itemId)?.id === result.id && !cancelledAt;
      if (!isCurrent || !organisationId || !caller.manages(organisationId)) return [];
      return {
        id: result.id,
        patientId: null,
        patient: tables.patients.get(patientId)?.fullName ?? null,
        severity: 'CRITICAL',
        raisedAt: result.enteredAt,
        why: `${sentenceOf(tables, result)}, à valider (demande ${code})`,
        isEscalated: false,
      };
    });

export const criticalResultItems = (caller: Caller, _tables: Tables, world: World): WorklistRow[] =>
  resultAlerts(caller, world).map(({ id, patientId, patient, severity, raisedAt, why }) => ({
    kind: 'CRITICAL_LAB_RESULT',
    item_id: id,
    patient_id: patientId,
    patient_label: patient,
    severity,
    created_at: raisedAt,
    detail: { description: why },
  }));

/** Two may see an alert at once, and what each of them has done counts; the same words may come twice. */
export function withNoteOf(
  { profiles }: Tables,
  userId: string,
  before: string | null,
  note: string | null,
): string | null {
  if (note === null) return before;
  const added = `${profiles.get(userId)?.fullName ?? ''} : ${note}`;
  const notes = before?.split(' ; ') ?? [];
  // The first answer was lost on its way.
  return notes.includes(note) || notes.includes(added) ? before : [...notes, added].join(' ; ');
}

/** Notes that the caller has seen a critical result, or what has replaced it. */
export function acknowledgeResult(world: World, caller: Caller, alertId: string, note: string | null): void {
  noteAsSeen(world, caller, alertId, note);
  keepRecordsOpen(world);
}

function noteAsSeen(world: World, caller: Caller, alertId: string, note: string | null): void {
  const { tables, clock } = world;
  const userId = caller.mustBeSignedIn();
  const correction = tables.resultCorrections.get(alertId);
  if (correction) {
    caller.must(correction.userId === userId);
    tables.resultCorrections.update(alertId, { seenAt: correction.seenAt ?? clock.now() });
    return;
  }
  const result = tables.labResults.mustGet(alertId);
  caller.must(result.status === 'VALIDATED' && mayAcknowledge(caller, world, result));
  const seen = tables.resultAcknowledgements.get(alertId);
  if (seen) {
    tables.resultAcknowledgements.update(alertId, { note: withNoteOf(tables, userId, seen.note, note) });
    return;
  }
  tables.resultAcknowledgements.insert({ id: alertId, userId, note, at: clock.now() });
  // She may have had an old value before her; a new one that is critical waits for her by itself.
  const current = validResultOf(tables, result.itemId);
  if (!current || current.id === alertId) return;
  const isWaiting = current.isCritical && mayAcknowledge(caller, world, current);
  if (!isWaiting) tellOfCorrection(world, current.id, userId);
}
