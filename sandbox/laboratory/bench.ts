import type { LaboratoryProcedures } from '../../contract/laboratory';
import { managersOf } from '../account/managers';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { isUrgentToValidate, keepRecordsOpen } from './critical_results';
import { mustHoldOrder, openOrder } from './orders';
import { enterResult, latestResultOf, orderOf, validateResult, validResultOf } from './results';

type BenchProcedures = Pick<
  LaboratoryProcedures,
  'lab_open_order' | 'record_lab_result' | 'validate_lab_result'
>;

const isUpsideDown = (low: number | null, high: number | null): boolean =>
  low !== null && high !== null && low > high;

const correctedHere = 'Corrigé par le laboratoire';

/** What a laboratory does with the requests that it has opened. */
export const benchProcedures: Implementation<BenchProcedures> = {
  lab_open_order: openOrder,

  record_lab_result({ p_item, p_org, ...entered }, caller, tables, world) {
    const { category, patientId } = mustHoldOrder(caller, tables, p_org, orderOf(tables, p_item).id);
    const valueText = entered.p_value_text?.trim() || null;
    const valueNumeric = entered.p_value_numeric;
    if (valueNumeric === null && valueText === null) throw new Refusal('FIELDS_MISSING');
    // What is seen on a picture is described, not counted.
    if (category === 'IMAGING' && valueNumeric !== null) throw new Refusal('INVALID_TYPE');
    const limits = {
      referenceLow: entered.p_reference_low,
      referenceHigh: entered.p_reference_high,
      criticalLow: entered.p_critical_low,
      criticalHigh: entered.p_critical_high,
    };
    if (
      isUpsideDown(limits.referenceLow, limits.referenceHigh) ||
      isUpsideDown(limits.criticalLow, limits.criticalHigh)
    ) {
      throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    }
    const entry = enterResult(world, {
      ...limits,
      itemId: p_item,
      valueNumeric,
      valueText,
      unit: entered.p_unit?.trim() || null,
      correctionReason: validResultOf(tables, p_item) ? correctedHere : null,
    });
    // Until one of them validates it, nobody who treats the patient knows of it.
    const told = isUrgentToValidate(tables, entry)
      ? managersOf(tables, p_org).filter((id) => id !== caller.userId)
      : [];
    for (const id of told) {
      world.notifyOf(patientId, id, {
        category: 'CLINICAL_ALERT',
        titleKey: 'notifClinicalAlert',
        priority: 'critical',
      });
    }
    return null;
  },

  /** Only for who answers for the laboratory; the others prepare it. */
  validate_lab_result({ p_result, p_org }, caller, tables, world) {
    const { itemId, status } = tables.labResults.mustGet(p_result);
    mustHoldOrder(caller, tables, p_org, orderOf(tables, itemId).id);
    caller.mustManage(p_org);
    if (status !== 'PRELIMINARY') return null;
    // What was mistyped must not reach the patient because somebody still has it on her screen.
    if (latestResultOf(tables, itemId)?.id !== p_result) throw new Refusal('ALREADY_DECIDED', 409);
    validateResult(world, p_result);
    keepRecordsOpen(world);
    return null;
  },
};
