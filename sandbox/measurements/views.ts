import type { MeasurementTables } from '../../contract/measurements';
import type { Views } from '../engine/implementation';

/** Blood glucose is the one type that comes in two units. */
const inCanonicalUnit = (value: number, unit: string) => (unit === 'mg/dL' ? value / 18.016 : value);

export const measurementViews: Views<MeasurementTables> = {
  measurements: (caller, tables) =>
    tables.measurements
      .where(({ patientId }) => caller.actsFor(patientId) || caller.caresFor(patientId, 'MEASUREMENTS'))
      .map((reading) => ({
        id: reading.id,
        patient_id: reading.patientId,
        measurement_type: reading.type,
        value_primary: reading.value,
        value_secondary: reading.secondaryValue,
        unit: reading.unit,
        value_canonical: inCanonicalUnit(reading.value, reading.unit),
        measured_at: reading.measuredAt,
        source: reading.source,
        status: reading.status,
        context: reading.context,
      })),
};
