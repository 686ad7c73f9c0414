import type { PresentedRecord } from '../../contract/connect/conferences';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { validResultOf } from '../laboratory/results';
import { recordSummary } from '../record/summary';

const joined = (...parts: (string | number | null | undefined)[]): string =>
  parts.filter((part) => part !== null && part !== undefined && part !== '').join(' ');

const sexLetters: Readonly<Record<string, string>> = { FEMALE: 'F', MALE: 'M' };

/** As much of a record as colleagues need to give their opinion: no address, no phone, no insurance. */
export function presentedRecord(world: World, patientId: string): PresentedRecord {
  const { tables, clock } = world;
  const summary = recordSummary(world, tables.patients.mustGet(patientId));
  const hoursAhead = hoursAheadFor(tables, patientId);
  /** As it was entered where the patient lives. */
  const asDay = (instant: string) => clock.dayOf(instant, hoursAhead).split('-').reverse().join('/');
  const aYearAgo = clock.now({ years: -1 });
  // Each once, with the last time it was made.
  const diagnoses = new Map(
    tables.clinicalEvents
      .where(
        (event) => event.patientId === patientId && event.type === 'DIAGNOSIS' && event.status === 'ACTIVE',
      )
      .sort((one, other) => one.occurredAt.localeCompare(other.occurredAt))
      .map(({ label, occurredAt }) => [label, occurredAt]),
  );
  // A cancer stands on a sheet of its own: colleagues judge nothing without its kind and stage.
  const cancers = tables.oncologySheets
    .where((sheet) => sheet.patientId === patientId && sheet.status === 'ACTIVE')
    .map(({ cancerSite, histology, stageSystem, stage, diagnosedOn }) => ({
      label: [cancerSite, histology, joined(stageSystem, stage)].filter(Boolean).join(', '),
      on: diagnosedOn?.split('-').reverse().join('/') ?? null,
    }));
  const orders = tables.labOrders.where((order) => order.patientId === patientId).map(({ id }) => id);
  const results = tables.labOrderItems
    .where(({ orderId }) => orders.includes(orderId))
    .flatMap((item) => {
      const result = validResultOf(tables, item.id);
      if (!result?.validatedAt || result.validatedAt < aYearAgo) return [];
      const value = result.valueText ?? result.valueNumeric?.toLocaleString('fr');
      return { test: item.testName, value: joined(value, result.unit), on: asDay(result.validatedAt) };
    });
  return {
    name: summary.full_name,
    age: summary.age,
    sex: sexLetters[summary.sex ?? ''] ?? null,
    blood_group: summary.blood_group,
    allergies: (summary.allergies ?? []).map(({ substance, reaction }) => ({ substance, reaction })),
    conditions: (summary.conditions ?? []).map(({ label }) => label),
    diagnoses: [
      ...cancers,
      ...[...diagnoses].map(([label, occurredAt]) => ({ label, on: asDay(occurredAt) })),
    ],
    treatments: (summary.treatments ?? []).map(({ name, strength, dose }) => joined(name, strength, dose)),
    lab_results: results,
    hospitalizations: (summary.hospitalizations ?? []).map(({ reason, facility, admitted_at }) => ({
      reason,
      facility,
      on: asDay(admitted_at),
    })),
  };
}
