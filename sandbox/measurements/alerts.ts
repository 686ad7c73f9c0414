import type { MeasurementEvaluation } from '../../contract/measurements/readings';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { isWithinRange, isWorse } from './ranges';
import type { Measurement, MeasurementAlert } from './tables';

/** That somebody has seen it makes no value normal: only a later one does. */
export const isOpenAlert = ({ resolvedAt }: Readonly<MeasurementAlert>): boolean => resolvedAt === null;

export const readingOf = ({ measurements }: Tables, { readingId }: Readonly<MeasurementAlert>): Measurement =>
  measurements.mustGet(readingId);

/** Which range a reading has left when it raises an alert. */
export const rangeBehind = { URGENT: 'safe', WARNING: 'usual' } as const;

/** Of one patient, the gravest first, and then the newest. */
export const openAlertsOf = (
  { measurementAlerts }: Tables,
  patientId: string,
): Readonly<MeasurementAlert>[] =>
  measurementAlerts
    .where((alert) => alert.patientId === patientId && isOpenAlert(alert))
    .sort(
      (one, other) =>
        one.severity.localeCompare(other.severity) || other.raisedAt.localeCompare(one.raisedAt),
    );

/** One eye says nothing about the other. */
const isSameKind = (one: Measurement, other: Measurement): boolean =>
  one.patientId === other.patientId && one.type === other.type && one.context?.eye === other.context?.eye;

/** What nobody has read from an instrument asks for a proper reading, and does nothing else. */
const onlyAsks = ({ source }: Measurement): boolean => source === 'ESTIMATE' || source === 'IMPORTED';

/** Whether a reading is one that a plan has asked for. */
export const countsForPlans = (reading: Measurement): boolean =>
  reading.status === 'ACTIVE' && !onlyAsks(reading);

interface Judgement {
  evaluation: MeasurementEvaluation | null;
  /** The alert that it has raised, of which nobody has heard yet. */
  raised: MeasurementAlert | null;
}

/**
 * What a reading says about the patient now. Only the newest of its kind counts, so everything that came together is
 * stored before.
 */
export function judgeReading(world: World, reading: Measurement, at = world.clock.now()): Judgement {
  const { tables } = world;
  const others = tables.measurements.where(
    (other) =>
      other.id !== reading.id &&
      other.status === 'ACTIVE' &&
      isSameKind(other, reading) &&
      (onlyAsks(reading) || !onlyAsks(other)),
  );
  if (others.some(({ measuredAt }) => measuredAt > reading.measuredAt))
    return { evaluation: null, raised: null };

  const isWatched = tables.monitoringPlans
    .where(({ patientId }) => patientId === reading.patientId)
    .some(({ items }) => items.some(({ type }) => type === reading.type));
  const isSafe = isWithinRange(tables, reading, 'safe');
  const isExpected = !isWatched || isWithinRange(tables, reading, 'usual');
  const again = isSafe && isExpected ? null : 'ISOLATED_BREACH_REMEASURE';
  if (onlyAsks(reading)) return { evaluation: again, raised: null };

  const dayBefore = new Date(Date.parse(reading.measuredAt) - 86_400_000).toISOString();
  const isRepeated = others.some(
    (other) => other.measuredAt >= dayBefore && !isWithinRange(tables, other, 'usual'),
  );
  const severity = !isSafe ? 'URGENT' : !isExpected && isRepeated ? 'WARNING' : null;
  const raised = settleAlerts(world, reading, severity, at);
  if (severity === null) return { evaluation: again, raised };
  // Whoever is in danger reads that, and nothing of a range.
  return { evaluation: severity === 'URGENT' ? 'URGENT_VALUE' : 'ALERT_RAISED', raised };
}

/** Ends the alerts that a reading answers, and raises the one that it asks for unless it stands already. */
function settleAlerts(
  { tables, clock }: World,
  reading: Measurement,
  severity: MeasurementAlert['severity'] | null,
  raisedAt: string,
): MeasurementAlert | null {
  const resolve = ({ id }: MeasurementAlert) =>
    tables.measurementAlerts.update(id, { resolvedAt: clock.now() });
  const standing = openAlertsOf(tables, reading.patientId).filter((alert) => {
    if (!isSameKind(readingOf(tables, alert), reading)) return false;
    if (!isWithinRange(tables, reading, rangeBehind[alert.severity])) return true;
    resolve(alert);
    return false;
  });
  if (severity === null) return null;
  const isKnown = standing.some(
    (alert) =>
      alert.severity === severity &&
      !isWorse(tables, reading, readingOf(tables, alert), rangeBehind[severity]),
  );
  if (isKnown) return null;
  standing.forEach(resolve);
  return tables.measurementAlerts.insert({
    patientId: reading.patientId,
    readingId: reading.id,
    severity,
    raisedAt,
    acknowledgedByUserId: null,
    note: null,
    resolvedAt: null,
  });
}

/** Tells her, whoever acts for her, and the professionals who may see her readings. */
export function tellOfAlert(world: World, { patientId, severity }: MeasurementAlert): void {
  const news = { category: 'MEASUREMENT_ALERT', priority: 'urgent' } as const;
  const titleKey = severity === 'URGENT' ? 'notifMeasurementUrgent' : 'notifMeasurementAlert';
  world.notifySideOf(
    patientId,
    { ...news, titleKey },
    { ...news, titleKey: 'notifCaregiverMeasurementAlert' },
  );
  world.notifyCareTeam(patientId, 'MEASUREMENTS', { ...news, titleKey: 'notifMeasurementAlertCareTeam' });
}
