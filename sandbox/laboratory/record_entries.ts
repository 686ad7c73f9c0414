import type { TimelineRow } from '../../contract/record/record';
import type { Tables } from '../tables';
import { writtenValue } from './results';

const judged = { LOW: ' (bas)', HIGH: ' (élevé)', NORMAL: '', NOT_APPLICABLE: '' } as const;

/** What laboratories answer for, and what they have corrected since, as a record lists it. */
export const resultEntries = (tables: Tables, patientId: string): TimelineRow[] =>
  tables.labOrders
    .where((order) => order.patientId === patientId)
    .flatMap((order) => tables.labOrderItems.where(({ orderId }) => orderId === order.id))
    .flatMap(({ id, testName }) => {
      const valid = tables.labResults
        .where(({ itemId, status }) => itemId === id && status === 'VALIDATED')
        .sort((one, other) => other.version - one.version);
      return valid.map((result, place) => ({
        entry_type: 'DOCUMENT',
        entry_id: result.id,
        occurred_at: result.validatedAt ?? result.enteredAt,
        label: `${testName} : ${writtenValue(result)}${result.isCritical ? ' (critique)' : judged[result.flag]}`,
        status: place === 0 ? 'ACTIVE' : 'SUPERSEDED',
        source: 'CLINICIAN',
      }));
    });
