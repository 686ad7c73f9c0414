import type { AlertProcedures, ClinicalAlertRow } from '../../contract/workspace/alerts';
import { shortestNote } from '../../contract/written_texts';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import {
  acknowledgeResult,
  resultAlerts,
  valuesToValidate,
  withNoteOf,
} from '../laboratory/critical_results';
import { managesLaboratory } from '../laboratory/orders';
import { sentenceOf } from '../measurements/alert_sentence';
import { endAnsweredAlerts } from '../measurements/alerts';
import type { Tables } from '../tables';
import { isOpen, isWaiting, nameOf, openAdherenceAlerts, openMeasurementAlerts } from './alert_items';
import type { ClinicalAlert } from './tables';

/**
 * Raises what a rule has found, tells everybody who cares for the patient but whoever has just written it down, and
 * answers how many were told.
 */
export function raiseClinicalAlert(
  world: World,
  raised: Pick<ClinicalAlert, 'patientId' | 'severity' | 'why'>,
  writtenBy?: string,
): number {
  const { tables, clock } = world;
  const raisedAt = clock.now();
  tables.clinicalAlerts.insert({ ...raised, raisedAt, acknowledgedByUserId: null, note: null });
  const news = { category: 'CLINICAL_ALERT', titleKey: 'notifClinicalAlert', priority: 'urgent' } as const;
  return world.notifyCareTeam(raised.patientId, 'MEDICAL_RECORDS', news, writtenBy);
}

/** Unacknowledged, an alert goes up a level every twelve hours. */
function levelOf({ clock }: World, raisedAt: string): number | null {
  const hours = (Date.parse(clock.now()) - Date.parse(raisedAt)) / 3_600_000;
  return hours < 12 ? null : Math.min(Math.floor(hours / 12), 3);
}

export const isGrave = ({ severity }: ClinicalAlertRow) => severity === 'URGENT' || severity === 'CRITICAL';

/** An empty note is none. */
const noteIn = (text: string | null) => text?.trim() || null;

/** By whom and with which words an alert was seen. */
function seenBy(
  caller: Caller,
  tables: Tables,
  alert: Readonly<Pick<ClinicalAlert, 'acknowledgedByUserId' | 'note'>>,
  text: string | null,
) {
  const userId = caller.mustBeSignedIn();
  const note = noteIn(text);
  return isOpen(alert)
    ? { acknowledgedByUserId: userId, note }
    : { note: withNoteOf(tables, userId, alert.note, note) };
}

/** Whatever is open about the patients of one professional, the gravest first. */
export function alertsFor(caller: Caller, world: World): ClinicalAlertRow[] {
  const { tables } = world;
  const row = (
    kind: ClinicalAlertRow['kind'],
    { id, patientId, raisedAt }: { id: string; patientId: string; raisedAt: string },
    severity: string,
    why: string | null,
  ): ClinicalAlertRow => ({
    id,
    kind,
    severity,
    patient: nameOf(tables, patientId),
    patient_id: patientId,
    raised_at: raisedAt,
    why,
    escalation_level: levelOf(world, raisedAt),
  });
  return [
    ...[...resultAlerts(caller, world), ...valuesToValidate(caller, tables)].map(
      (alert): ClinicalAlertRow => ({
        id: alert.id,
        kind: 'CRITICAL_RESULT',
        severity: alert.severity,
        patient: alert.patient,
        patient_id: alert.patientId,
        raised_at: alert.raisedAt,
        why: alert.why,
        escalation_level: levelOf(world, alert.raisedAt) ?? (alert.isEscalated ? 1 : null),
      }),
    ),
    ...openMeasurementAlerts(caller, tables).map((alert) =>
      row('MEASUREMENT', alert, alert.severity, sentenceOf(tables, alert)),
    ),
    ...openAdherenceAlerts(caller, world).map((alert) =>
      row(
        'ADHERENCE',
        alert,
        'WARNING',
        `Prises oubliées : ${tables.medicationPlans.get(alert.planId)?.medicationName ?? 'traitement'}`,
      ),
    ),
    ...tables.clinicalAlerts
      .where((alert) => isWaiting(tables, alert) && caller.caresFor(alert.patientId))
      .map((alert) => row('CLINICAL_RULE', alert, alert.severity, alert.why)),
  ].sort(
    (one, other) =>
      Number(isGrave(other)) - Number(isGrave(one)) || other.raised_at.localeCompare(one.raised_at),
  );
}

export const alertProcedures: Implementation<AlertProcedures> = {
  my_alert_center(_params, caller, tables, world) {
    caller.must(caller.isVerifiedProfessional() || managesLaboratory(caller, tables));
    return alertsFor(caller, world);
  },

  acknowledge_critical_result({ p_alert, p_note }, caller, _tables, world) {
    acknowledgeResult(world, caller, p_alert, noteIn(p_note));
    return null;
  },

  acknowledge_measurement_alert({ p_alert, p_note, p_resolve }, caller, tables, world) {
    const alert = tables.measurementAlerts.mustGet(p_alert);
    caller.must(caller.caresFor(alert.patientId, 'MEASUREMENTS'));
    tables.measurementAlerts.update(p_alert, seenBy(caller, tables, alert, p_note));
    if (p_resolve) tables.measurementAlerts.update(p_alert, { resolvedAt: world.clock.now() });
    endAnsweredAlerts(world, alert.patientId);
    return null;
  },

  acknowledge_adherence_alert({ p_alert, p_note }, caller, tables) {
    const alert = tables.adherenceAlerts.mustGet(p_alert);
    caller.must(caller.caresFor(alert.patientId, 'MEDICATION_ADHERENCE'));
    tables.adherenceAlerts.update(p_alert, seenBy(caller, tables, alert, p_note));
    return null;
  },

  acknowledge_clinical_alert({ p_alert, p_note }, caller, tables) {
    const alert = tables.clinicalAlerts.mustGet(p_alert);
    caller.mustCareFor(alert.patientId);
    tables.clinicalAlerts.update(p_alert, seenBy(caller, tables, alert, p_note));
    return null;
  },

  review_adverse_event({ p_report, p_note }, caller, tables) {
    const event = tables.adverseEvents.mustGet(p_report);
    caller.must(caller.caresFor(event.patientId, 'PRESCRIPTIONS'));
    const review = p_note.trim();
    if (review.length < shortestNote) throw new Refusal('REASON_REQUIRED');
    if (event.reviewedByUserId === null) {
      tables.adverseEvents.update(p_report, { reviewedByUserId: caller.mustBeSignedIn(), review });
      return null;
    }
    // The first answer was lost on its way.
    if (event.reviewedByUserId !== caller.userId || event.review !== review) {
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    return null;
  },
};
