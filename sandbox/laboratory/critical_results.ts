import type { WorklistRow } from '../../contract/workspace/worklist';
import type { Caller } from '../engine/caller';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { orderOf, validResultOf } from './results';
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

/**
 * Reminds whoever ordered a test of its critical value, and then tells her patient's care team. It happens by itself
 * every minute; whoever looks at such values does it first.
 */
export function keepCriticalResultsCurrent(world: World): void {
  const { tables, clock } = world;
  const { criticalReminders } = tables;
  const [toRemind, toEscalate] = [reminderAfter, escalationAfter].map((minutes) =>
    clock.now({ minutes: -minutes }),
  );
  for (const { result, order } of openCriticalResults(tables)) {
    const { id, validatedAt } = result;
    if (!validatedAt || !toRemind || !toEscalate || validatedAt > toRemind) continue;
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

export const isEscalated = ({ criticalReminders }: Tables, resultId: string): boolean =>
  (criticalReminders.get(resultId)?.escalatedAt ?? null) !== null;

/** Whoever ordered the test; once she has left it for too long, also who else cares for the patient. */
export function mayAcknowledge(caller: Caller, tables: Tables, { id, itemId }: Readonly<LabResult>): boolean {
  const { prescriberUserId, patientId } = orderOf(tables, itemId);
  if (prescriberUserId === caller.userId) return true;
  return isEscalated(tables, id) && caller.caresFor(patientId, 'LAB_RESULTS');
}

export function criticalResultItems(caller: Caller, tables: Tables, world: World): WorklistRow[] {
  keepCriticalResultsCurrent(world);
  return openCriticalResults(tables)
    .filter(({ result }) => mayAcknowledge(caller, tables, result))
    .map(({ item, result, order: { patientId } }) => ({
      kind: 'CRITICAL_LAB_RESULT',
      item_id: result.id,
      patient_id: patientId,
      patient_label: tables.patients.get(patientId)?.fullName ?? null,
      severity: 'CRITICAL',
      created_at: result.validatedAt ?? '',
      detail: { test_name: item.testName, value: result.valueNumeric, unit: result.unit },
    }));
}
