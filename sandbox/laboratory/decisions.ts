import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { enterResult, orderOf, validateResult, validResultOf } from './results';
import type { LabResult } from './tables';

function label(tables: Tables, { itemId, valueNumeric, valueText, unit }: Readonly<LabResult>): string {
  const patient = tables.patients.get(orderOf(tables, itemId).patientId)?.fullName;
  const test = tables.labOrderItems.get(itemId)?.testName;
  return `${patient}: ${test} ${[valueNumeric ?? valueText, unit].filter(Boolean).join(' ')}`;
}

/** What laboratories do, as long as they have no pages of their own. */
export const laboratoryDecisions: Record<string, Decision> = {
  release_lab_result: {
    title: 'Validate a laboratory result',
    subjects: (tables) =>
      tables.labResults
        .where(({ status }) => status === 'PRELIMINARY')
        .map((result) => ({ id: result.id, label: label(tables, result) })),
    decide: (id, world) => validateResult(world, id),
  },
  correct_lab_result: {
    title: 'Correct a laboratory result; a value far outside its limits becomes critical',
    subjects: (tables) =>
      tables.labResults
        .where(({ id, itemId, valueNumeric }) => {
          return valueNumeric !== null && validResultOf(tables, itemId)?.id === id;
        })
        .map((result) => ({ id: result.id, label: label(tables, result) })),
    fields: { value: 'Right value', reason: 'Reason' },
    decide(id, world, { value = '', reason = '' }) {
      const { itemId, unit, referenceLow, referenceHigh, criticalLow, criticalHigh } =
        world.tables.labResults.mustGet(id);
      const valueNumeric = Number(value.replace(',', '.'));
      if (!value.trim() || Number.isNaN(valueNumeric)) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
      if (!reason.trim()) throw new Refusal('REASON_REQUIRED');
      const corrected = enterResult(world, {
        itemId,
        unit,
        referenceLow,
        referenceHigh,
        criticalLow,
        criticalHigh,
        valueNumeric,
        correctionReason: reason.trim(),
      });
      validateResult(world, corrected.id);
    },
  },
};
