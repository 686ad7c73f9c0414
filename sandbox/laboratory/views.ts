import type { LaboratoryTables, LabResultRow } from '../../contract/laboratory';
import type { Views } from '../engine/implementation';
import { orderOf, statusOf } from './results';
import type { LabResult } from './tables';

const resultRow = (result: Readonly<LabResult>): LabResultRow => ({
  id: result.id,
  version: result.version,
  status: result.status,
  value_numeric: result.valueNumeric,
  value_text: result.valueText,
  unit: result.unit,
  reference_low: result.referenceLow,
  reference_high: result.referenceHigh,
  flag: result.flag,
  is_critical: result.isCritical,
  correction_reason: result.correctionReason,
});

export const laboratoryViews: Views<LaboratoryTables> = {
  /** A professional doesn't find her patients here, only herself and those whom she represents. */
  lab_orders: (caller, tables) =>
    tables.labOrders
      .where(({ patientId }) => caller.actsFor(patientId))
      .map((order) => ({
        id: order.id,
        patient_id: order.patientId,
        category: order.category,
        status: statusOf(tables, order),
        ordered_at: order.orderedAt,
        lab_order_items: () =>
          tables.labOrderItems
            .where(({ orderId }) => orderId === order.id)
            .map((item) => ({
              id: item.id,
              line_no: item.lineNo,
              test_name: item.testName,
              lab_results: () =>
                tables.labResults
                  .where(({ itemId, status }) => itemId === item.id && status === 'VALIDATED')
                  .map(resultRow),
            })),
      })),

  lab_results: (caller, tables) =>
    tables.labResults
      .where(({ itemId }) => {
        const { organisationId } = orderOf(tables, itemId);
        return organisationId !== null && caller.worksAt(organisationId);
      })
      .map((result) => ({ ...resultRow(result), order_item_id: result.itemId })),
};
