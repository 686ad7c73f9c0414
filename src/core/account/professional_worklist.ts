import { queryOptions } from '@tanstack/react-query';
import type { WorklistRow } from '../../../contract/workspace/worklist';
import { callAppRpc } from '../backend/backend';
import { fieldsOf, type JsonMap, jsonMapOrEmpty, requireJsonMapList } from '../backend/json_map';

/** Something that waits for the professional. */
export interface WorklistItem {
  /** One of the kinds of the contract, or a newer one. */
  kind: string;
  itemId: string;
  patientId: string | null;
  patientLabel: string | null;
  severity: string;
  createdAt: Date;
  /** What each kind has of its own. */
  detail: JsonMap;
}

function parseItem(row: JsonMap): WorklistItem {
  const { requiredText, text } = fieldsOf<WorklistRow>(row);
  return {
    kind: requiredText('kind'),
    itemId: requiredText('item_id'),
    patientId: text('patient_id'),
    patientLabel: text('patient_label'),
    severity: requiredText('severity'),
    createdAt: new Date(requiredText('created_at')),
    detail: jsonMapOrEmpty(row.detail),
  };
}

const loadProfessionalWorklist = async (): Promise<WorklistItem[]> =>
  requireJsonMapList(await callAppRpc('professional_worklist')).map(parseItem);

export const professionalWorklistProvider = queryOptions({
  queryKey: ['professional_worklist'],
  queryFn: loadProfessionalWorklist,
  // An emergency is offered for seconds.
  staleTime: 0,
});
