import type { WorklistRow } from '../../contract/workspace/worklist';
import type { Caller } from '../engine/caller';
import type { World } from '../engine/world';
import { isOpenAlert, rangeBehind, readingOf } from '../measurements/alerts';
import { endsOf, numbersText } from '../measurements/ranges';
import { keepDosesCurrent } from '../pharmacy/doses';
import type { Tables } from '../tables';

export const nameOf = ({ patients }: Tables, patientId: string) => patients.get(patientId)?.fullName ?? null;

type Item = Pick<WorklistRow, 'kind' | 'severity' | 'detail'>;

const itemOf = (
  tables: Tables,
  id: string,
  patientId: string,
  createdAt: string,
  item: Item,
): WorklistRow => ({
  ...item,
  item_id: id,
  patient_id: patientId,
  patient_label: nameOf(tables, patientId),
  created_at: createdAt,
});

export const isOpen = (alert: { acknowledgedByUserId: string | null }) => alert.acknowledgedByUserId === null;

/** Nobody can do anything any more for somebody who has died. */
export const isWaiting = (
  { patients }: Tables,
  alert: { patientId: string; acknowledgedByUserId: string | null },
): boolean => isOpen(alert) && !patients.get(alert.patientId)?.hasDied;

export const openMeasurementAlerts = (caller: Caller, { measurementAlerts }: Tables) =>
  measurementAlerts.where(
    (alert) => isOpen(alert) && isOpenAlert(alert) && caller.caresFor(alert.patientId, 'MEASUREMENTS'),
  );

export function openAdherenceAlerts(caller: Caller, world: World) {
  keepDosesCurrent(world);
  return world.tables.adherenceAlerts.where(
    (alert) => isWaiting(world.tables, alert) && caller.caresFor(alert.patientId, 'MEDICATION_ADHERENCE'),
  );
}

export const measurementAlertItems = (caller: Caller, tables: Tables): WorklistRow[] =>
  openMeasurementAlerts(caller, tables).map((alert) => {
    const reading = readingOf(tables, alert);
    const { low, high } = endsOf(tables, reading, rangeBehind[alert.severity]);
    return itemOf(tables, alert.id, alert.patientId, alert.raisedAt, {
      kind: 'MEASUREMENT_ALERT',
      severity: alert.severity,
      detail: {
        value: numbersText(reading),
        unit: reading.unit,
        low_threshold: low,
        high_threshold: high,
      },
    });
  });

export const adherenceAlertItems = (caller: Caller, tables: Tables, world: World): WorklistRow[] =>
  openAdherenceAlerts(caller, world).map((alert) =>
    itemOf(tables, alert.id, alert.patientId, alert.raisedAt, {
      kind: 'ADHERENCE_ALERT',
      severity: 'WARNING',
      detail: null,
    }),
  );

export const adverseEventItems = (caller: Caller, tables: Tables): WorklistRow[] =>
  tables.adverseEvents
    .where((event) => event.reviewedByUserId === null && caller.caresFor(event.patientId, 'PRESCRIPTIONS'))
    .map((event) =>
      itemOf(tables, event.id, event.patientId, event.reportedAt, {
        kind: 'ADVERSE_EVENT',
        severity: event.severity === 'SEVERE' ? 'URGENT' : 'WARNING',
        detail: { description: event.description },
      }),
    );

export const substitutionItems = (caller: Caller, tables: Tables): WorklistRow[] =>
  tables.substitutionRequests
    .where(({ status, prescriberUserId }) => status === 'REQUESTED' && prescriberUserId === caller.userId)
    .map((request) =>
      itemOf(tables, request.id, request.patientId, request.createdAt, {
        kind: 'SUBSTITUTION_REQUEST',
        severity: 'ROUTINE',
        detail: {
          medication: tables.prescriptionItems.get(request.itemId)?.medicationName ?? null,
          proposed: request.proposedName,
        },
      }),
    );
