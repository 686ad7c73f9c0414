/*
 * Exposes the measurements table in the column names of the contract, row by row for the caller. A
 * row passes the filter first, and only then is it mapped, with its value converted so that
 * readings taken in different units can be compared.
 */
import { convertMeasurement, isMeasurementType, unitOf } from '../../contract/measurements/measurement_types';
import type { MeasurementTables } from '../../contract/measurements/readings';
import type { Views } from '../engine/implementation';
import type { Measurement } from './tables';

/**
 * A type the contract doesn't know has no unit to convert to, so its value stays as read.
 */
const inComparedUnit = ({ type, value, unit }: Measurement): number =>
  isMeasurementType(type) ? convertMeasurement(type, value, unit, unitOf(type)) : value;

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
        value_canonical: inComparedUnit(reading),
        measured_at: reading.measuredAt,
        source: reading.source,
        status: reading.status,
        context: reading.context,
      })),
};
