import { longestSeen, oldestAlarm } from '../../contract/measurements/limits';
import type { MeasurementEvaluation } from '../../contract/measurements/readings';
import type { World } from '../engine/world';
import { isInHospital } from '../permissions/care_of_stays';
import type { Tables } from '../tables';
import { excessOf, isWithinRange, isWorse, judgementOf } from './ranges';
import type { Measurement, MeasurementAlert } from './tables';

/** That somebody has seen it makes no value normal: a later one has to be out of danger as well. */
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

/** What else was measured of the same kind, the oldest first. */
const othersLike = ({ measurements }: Tables, reading: Measurement): Measurement[] =>
  measurements
    .where((other) => other.id !== reading.id && isSameKind(other, reading) && countsForPlans(other))
    .sort((one, other) => one.measuredAt.localeCompare(other.measuredAt));

/** The newest reading of the same kind, which is what holds. */
export function latestLike(tables: Tables, reading: Measurement): Measurement {
  const latest = othersLike(tables, reading).at(-1);
  return latest && latest.measuredAt > reading.measuredAt ? latest : reading;
}

/**
 * Ends what has been answered: once a professional has seen an alert, and the latest value is out of danger. Where
 * nobody follows the patient, the latest value has to be a usual one.
 */
export function endAnsweredAlerts(world: World, patientId: string): void {
  const { tables, clock } = world;
  const isFollowed = world.careTeamOf(patientId, 'MEASUREMENTS').length > 0;
  for (const alert of openAlertsOf(tables, patientId)) {
    const reading = readingOf(tables, alert);
    const range = isFollowed ? rangeBehind[alert.severity] : 'usual';
    const isOver = isWithinRange(tables, latestLike(tables, reading), range);
    if (isOver && (!isFollowed || alert.acknowledgedByUserId !== null))
      tables.measurementAlerts.update(alert.id, { resolvedAt: clock.now() });
  }
}

interface Judged {
  evaluation: MeasurementEvaluation | null;
  /** The alert that it has raised, of which nobody has heard yet. */
  raised: MeasurementAlert | null;
}

/** What a reading says about the patient, beside what was measured before. */
export function judgeReading(world: World, reading: Measurement): Judged {
  const { tables } = world;
  const before = othersLike(tables, reading).filter(({ measuredAt }) => measuredAt < reading.measuredAt);
  // What follows a danger has its alert already.
  const notDangerous = before.filter((other) => isWithinRange(tables, other, 'safe'));
  const urgency = judgementOf(tables, reading, notDangerous)?.urgency;
  const again = urgency === undefined || urgency === 'SOON' ? null : 'ISOLATED_BREACH_REMEASURE';
  if (onlyAsks(reading)) return { evaluation: urgency ? 'ISOLATED_BREACH_REMEASURE' : null, raised: null };
  endAnsweredAlerts(world, reading.patientId);

  const isWatched = tables.monitoringPlans
    .where(({ patientId }) => patientId === reading.patientId)
    .some(({ items }) => items.some(({ type }) => type === reading.type));
  const dayBefore = new Date(Date.parse(reading.measuredAt) - 86_400_000).toISOString();
  const isRepeated = before.some(
    (other) => other.measuredAt >= dayBefore && !isWithinRange(tables, other, 'usual'),
  );
  const isGrave = urgency === 'TODAY' || (urgency !== undefined && isWatched && isRepeated);
  const severity = urgency === 'NOW' ? 'URGENT' : isGrave ? 'WARNING' : null;
  const isOld = reading.measuredAt < world.clock.now({ days: -oldestAlarm });
  if (severity === null || isOld) return { evaluation: again, raised: null };
  const raised = raiseAlert(world, reading, severity);
  // Whoever is in danger reads that, and nothing of a range.
  if (severity === 'URGENT') return { evaluation: 'URGENT_VALUE', raised };
  const isTold = world
    .careTeamOf(reading.patientId, 'MEASUREMENTS')
    .some((userId) => userId !== reading.recordedBy);
  return { evaluation: isTold ? 'ALERT_RAISED' : again, raised };
}

/**
 * Raises an alert unless one stands that says the same. A worse danger is told anew, and so is one that had passed, or
 * that still lasts a day after somebody has seen it.
 */
function raiseAlert(
  { tables, clock }: World,
  reading: Measurement,
  severity: MeasurementAlert['severity'],
): MeasurementAlert | null {
  const { measurementAlerts } = tables;
  const range = rangeBehind[severity];
  const standing = openAlertsOf(tables, reading.patientId).filter((alert) =>
    isSameKind(readingOf(tables, alert), reading),
  );
  const hadPassedSince = ({ measuredAt }: Measurement) =>
    othersLike(tables, reading).some(
      (other) =>
        other.measuredAt > measuredAt &&
        other.measuredAt < reading.measuredAt &&
        isWithinRange(tables, other, range),
    );
  const seenUntil = new Date(Date.parse(reading.measuredAt) - longestSeen * 86_400_000).toISOString();
  const wasSeenLongAgo = (alert: MeasurementAlert) =>
    severity === 'URGENT' &&
    alert.acknowledgedByUserId !== null &&
    readingOf(tables, alert).measuredAt < seenUntil;
  const excess = excessOf(tables, reading, range);
  /** That she was too low last night isn't said by a value that is too high now, nor the other way round. */
  const isOtherWay = (alert: MeasurementAlert) =>
    excessOf(tables, readingOf(tables, alert), rangeBehind[alert.severity]).some(
      (other, index) => other * (excess[index] ?? 0) < 0,
    );
  const known = standing.find(
    (alert) =>
      !isOtherWay(alert) &&
      (alert.severity === 'URGENT' || severity === 'WARNING') &&
      !hadPassedSince(readingOf(tables, alert)) &&
      !wasSeenLongAgo(alert),
  );
  const worse = known && isWorse(tables, reading, readingOf(tables, known), range);
  if (known && !worse) return null;
  if (known && severity === 'WARNING') {
    // Nobody is called again for some points more, but whoever looks sees the worst.
    measurementAlerts.update(known.id, { readingId: reading.id });
    return null;
  }
  for (const alert of standing) {
    if (isOtherWay(alert) && alert.acknowledgedByUserId === null) continue;
    if (severity === 'URGENT' || alert.severity === 'WARNING')
      measurementAlerts.update(alert.id, { resolvedAt: clock.now() });
  }
  return measurementAlerts.insert({
    patientId: reading.patientId,
    readingId: reading.id,
    severity,
    // What was sent hours later isn't new.
    raisedAt: reading.measuredAt,
    acknowledgedByUserId: null,
    note: null,
    resolvedAt: null,
  });
}

/** Judges what came together in the order in which it was measured, and tells everybody whom it concerns. */
export function judgeReadings(world: World, readings: readonly Measurement[]): void {
  const { tables } = world;
  const inOrder = readings.toSorted((one, other) => one.measuredAt.localeCompare(other.measuredAt));
  const alerts = inOrder.flatMap((reading) => {
    const { evaluation, raised } = judgeReading(world, reading);
    if (evaluation) {
      const latest = latestLike(tables, reading);
      // Nobody is frightened by what has passed since; her team learns of it all the same.
      const hasPassed = latest.id !== reading.id && isWithinRange(tables, latest, 'usual');
      if (!hasPassed) tables.measurements.update(reading.id, { evaluation });
    }
    return raised ? { ...raised, reading } : [];
  });
  for (const patientId of new Set(readings.map((reading) => reading.patientId)))
    endAnsweredAlerts(world, patientId);
  for (const { id, reading } of alerts) {
    const alert = tables.measurementAlerts.mustGet(id);
    if (isOpenAlert(alert)) tellOfAlert(world, alert, reading);
  }
}

/**
 * Tells the professionals who may see her readings, but not the one who has taken this one. She and whoever acts for her
 * hear of a danger as long as it lasts: what was sent later may have passed.
 */
function tellOfAlert(world: World, { patientId, severity }: MeasurementAlert, reading: Measurement): void {
  const { tables } = world;
  const news = { category: 'MEASUREMENT_ALERT', priority: 'urgent' } as const;
  // What a nurse has measured at a bed is in good hands: nobody is sent for help there, or frightened at home.
  const isAtBed = reading.source === 'PROFESSIONAL_ENTRY' && isInHospital(tables, patientId);
  if (!isAtBed && !isWithinRange(tables, latestLike(tables, reading), rangeBehind[severity])) {
    const titleKey = severity === 'URGENT' ? 'notifMeasurementUrgent' : 'notifMeasurementAlert';
    world.notifySideOf(
      patientId,
      { ...news, titleKey },
      { ...news, titleKey: 'notifCaregiverMeasurementAlert' },
    );
  }
  const toCareTeam = { ...news, titleKey: 'notifMeasurementAlertCareTeam' } as const;
  world.notifyCareTeam(patientId, 'MEASUREMENTS', toCareTeam, reading.recordedBy);
}
