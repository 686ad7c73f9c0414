/*
 * Answers what a patient and the care team ask about monitored readings: the newest of each type,
 * counts and statistics over some days, rows for a report, and the report as a PDF. The procedures
 * check access first, then take their readings from `countedReadings` and group them by type. Rows
 * for the overview, the report answer and the PDF are built by the same function, so they agree on
 * where a reading comes from.
 */
import { randomUUID } from 'node:crypto';
import type { ParamsOf } from '../../contract/backend';
import { measurementTypes } from '../../contract/measurements/measurement_types';
import type { MeasurementProcedures } from '../../contract/measurements/readings';
import { goodQuality } from '../../contract/measurements/sensor_sessions';
import type {
  Provenance,
  ReportAnswer,
  ReportReadingRow,
  SmartHealthProcedures,
} from '../../contract/measurements/smart_health';
import { layOutReport } from '../../src/core/pdf/report_layout';
import { pickIn } from '../../src/core/text/language';
import { formatIn } from '../../src/core/text/use_format';
import { measurementReport } from '../../src/features/measurements/smart_health/measurement_report';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { asShownThere, hoursAheadFor } from '../geo/local_time';
import type { Tables } from '../tables';
import { openAlertsOf } from './alerts';
import { countedReadings } from './counted_readings';
import { keepMissedReadingsCurrent } from './missed_readings';
import { mustSeeMonitoring, within } from './monitoring';
import { inconsistentPairs, statisticOf } from './reading_statistics';
import type { Measurement } from './tables';

/**
 * The source alone decides both labels; neither the context nor the signal quality changes them. A
 * new source won't compile until it has an entry here.
 */
const trust: Record<Measurement['source'], [Provenance['category'], Provenance['validation']]> = {
  VALIDATED_MEDICAL_DEVICE: ['A_DEVICE', 'VALIDATED_MEDICAL_DEVICE'],
  CONSUMER_DEVICE: ['A_DEVICE', 'DEVICE_NOT_MEDICALLY_VALIDATED'],
  PHONE_SENSOR: ['B_PHONE_SENSOR', 'PHONE_SENSOR_NOT_VALIDATED'],
  ESTIMATE: ['C_ESTIMATE', 'ESTIMATE_NOT_VALIDATED'],
  IMPORTED: ['D_IMPORTED', 'IMPORTED_UNVERIFIED'],
  PROFESSIONAL_ENTRY: ['E_MANUAL', 'PROFESSIONAL_ENTRY'],
  MANUAL_ENTRY: ['E_MANUAL', 'PATIENT_REPORTED'],
};

/**
 * Context values have no known type, so anything but a non-empty string counts as missing.
 */
const textOf = (value: unknown): string | null => (typeof value === 'string' && value ? value : null);

const sessionOf = ({ sensorSessions }: Tables, { context }: Measurement) =>
  sensorSessions.get(textOf(context?.session_id) ?? '');

/** A reading with everything that says how far to trust it. */
function reportRowOf(tables: Tables, reading: Measurement): ReportReadingRow {
  const { context, source } = reading;
  const session = sessionOf(tables, reading);
  const device = tables.patientDevices.get(reading.deviceId ?? '');
  // A reading may lack a known device, but a device that is found must have its model. The model's
  // name then goes before the import origin.
  const model = device && tables.deviceModels.mustGet(device.modelId);
  const [category, validation] = trust[source];
  return {
    type: reading.type,
    value: reading.value,
    value_secondary: reading.secondaryValue,
    unit: reading.unit,
    measured_at: reading.measuredAt,
    category,
    validation,
    signal_quality: session?.signal_quality ?? null,
    device: model ? `${model.manufacturer} ${model.model_name}` : textOf(context?.import_origin),
    method: textOf(context?.method),
    algorithm_version: session?.algorithm_version ?? null,
    quality: reading.quality,
  };
}

/** In the order in which vital signs are always listed. */
const typeOrder: string[] = Object.keys(measurementTypes);

/**
 * Groups come in the fixed order of types. A type without readings gets no entry, so each group
 * has at least one; readings of a type outside the catalogue are dropped.
 */
function byType(readings: readonly Measurement[]): Map<string, [Measurement, ...Measurement[]]> {
  const found = new Map<string, [Measurement, ...Measurement[]]>();
  for (const type of typeOrder) {
    // Filtering keeps the incoming order, so the first is the newest only as long as the readings
    // arrive newest first.
    const [newest, ...others] = readings.filter((reading) => reading.type === type);
    if (newest) found.set(type, [newest, ...others]);
  }
  return found;
}

/**
 * With `p_types` null, all types follow in the fixed order; otherwise the asked order holds, and a
 * type without readings simply adds no rows.
 */
function reportOf(
  world: World,
  patientId: string,
  { p_from, p_to, p_types }: Omit<ParamsOf<SmartHealthProcedures['measurement_report_rows']>, 'p_patient'>,
): ReportAnswer {
  const { tables } = world;
  const { fullName, dateOfBirth } = tables.patients.mustGet(patientId);
  const types = byType(countedReadings(world, patientId, within(p_from, p_to)));
  return {
    patient: { name: fullName, date_of_birth: dateOfBirth },
    rows: (p_types ?? typeOrder).flatMap((type) =>
      (types.get(type) ?? []).map((reading) => reportRowOf(tables, reading)),
    ),
  };
}

export const smartHealthProcedures: Implementation<
  SmartHealthProcedures & Pick<MeasurementProcedures, 'generate_monitoring_report'>
> = {
  smart_health_overview({ p_patient: patientId }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    return {
      latest: [...byType(countedReadings(world, patientId)).values()].map(([newest]) => {
        // These three are taken out because the overview's rows don't carry them; the report's
        // rows do.
        const { method, algorithm_version, quality, ...row } = reportRowOf(tables, newest);
        return row;
      }),
      open_alerts: openAlertsOf(tables, patientId).length,
    };
  },

  measurement_observations({ p_patient: patientId, p_days }, caller, tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    // Has to run before the missed readings are queried below, or the count would rest on an
    // outdated table.
    keepMissedReadingsCurrent(world);
    // One window serves readings, alerts and missed slots, so all the counts cover the same days.
    const isWithin = within(world.clock.now({ days: -p_days }), world.clock.now());
    const readings = countedReadings(world, patientId, isWithin);
    const alerts = tables.measurementAlerts.where(
      (alert) => alert.patientId === patientId && isWithin(alert.raisedAt),
    );
    const ofSeverity = (wanted: string) => alerts.filter(({ severity }) => severity === wanted).length;
    const missed = tables.missedReadings.where(
      (slot) => slot.patientId === patientId && slot.status !== 'COMPLETED' && isWithin(slot.dueAt),
    );
    const types = byType(readings);
    return {
      urgent_alerts: ofSeverity('URGENT'),
      medical_alerts: ofSeverity('WARNING'),
      missing: missed.length,
      data_quality: {
        low_quality_estimates: readings.filter((reading) => {
          // A reading without a session is not counted. A session counts by its status or by a
          // signal below the limit; a missing signal is taken as 1.
          const session = sessionOf(tables, reading);
          return session && (session.status === 'LOW_QUALITY' || (session.signal_quality ?? 1) < goodQuality);
        }).length,
        inconsistent_pairs: [...types.values()].reduce((sum, each) => sum + inconsistentPairs(each), 0),
      },
      statistics: [...types].map(([type, each]) => statisticOf(type, each)),
      note:
        tables.profiles.get(caller.userId)?.locale === 'en'
          ? 'Compared with your own readings, no diagnosis.'
          : 'Comparaison avec vos propres mesures, sans diagnostic.',
    };
  },

  measurement_report_rows({ p_patient: patientId, ...asked }, caller, _tables, world) {
    mustSeeMonitoring(world, caller, patientId, 'MEASUREMENTS');
    return reportOf(world, patientId, asked);
  },

  /** The file follows the answer within a moment: packing it takes its time. */
  generate_monitoring_report({ p_patient: patientId, p_from, p_to }, caller, tables, world) {
    // Creating a document asks for the right to act or care for the patient, where the reading
    // procedures ask only for sight of the monitoring.
    caller.mustActOrCareFor(patientId, 'MEASUREMENTS');
    const { clock, files } = world;
    const userId = caller.mustBeSignedIn();
    // Both the rows' times and the period's bounds go through this, so that the report doesn't mix
    // two ways of showing time.
    const there = (instant: string) => asShownThere(instant, hoursAheadFor(tables, patientId));
    const { patient, rows } = reportOf(world, patientId, { p_from, p_to, p_types: null });
    const answer = {
      patient,
      rows: rows?.map((row) => ({ ...row, measured_at: there(row.measured_at).toISOString() })) ?? null,
    };
    const time = { from: there(p_from), to: there(p_to) };
    const content = measurementReport(pickIn('fr'), formatIn('fr'), answer, time);
    // Rounded, so 30 days and one minute still give 30 in the title.
    const days = Math.round((Date.parse(p_to) - Date.parse(p_from)) / 86_400_000);
    // The random name keeps reports of the same patient apart. The document row and the stored
    // file must use this same path, as it is what links them.
    const path = `${patientId}/${randomUUID()}.pdf`;
    // The row is there before its file, so whoever opens the document at once may find nothing
    // yet.
    tables.medicalDocuments.insert({
      patientId,
      path,
      type: 'REPORT',
      title: `Rapport de surveillance (${days} jours)`,
      sha256: '',
      source: caller.actsFor(patientId) ? 'PATIENT_REPORTED' : 'CLINICIAN',
      status: 'ACTIVE',
      enteredByUserId: userId,
      createdAt: clock.now(),
    });
    // Deliberately not awaited: the caller has its answer while the pages are laid out. The file's
    // creation time is read only when the bytes are ready, so it can be later than the row's.
    void layOutReport(content).then((bytes) =>
      files.add(
        {
          bucket: 'medical-documents',
          path,
          ownerId: userId,
          contentType: 'application/pdf',
          cacheControl: 'max-age=3600',
          createdAt: clock.now(),
        },
        bytes,
      ),
    );
    return null;
  },
};
