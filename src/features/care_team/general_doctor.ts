import { queryOptions } from '@tanstack/react-query';
import type { GeneralDoctorStatusRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, toJsonMapOrNull } from '../../core/backend/json_map';

/** Whether a patient still has to choose a general doctor. */
export interface GeneralDoctorStatus {
  /** The question is only for who has a patient record. */
  patient: boolean;
  /** A general doctor follows the patient. */
  active: boolean;
  /** A general doctor has been asked and hasn't answered yet. */
  pending: boolean;
}

function parseGeneralDoctorStatus(answer: unknown): GeneralDoctorStatus {
  const map = toJsonMapOrNull(answer);
  if (!map) throw new TypeError('The general-doctor status is missing');
  const { flag } = fieldsOf<GeneralDoctorStatusRow>(map);
  return { patient: flag('patient'), active: flag('active'), pending: flag('pending') };
}

export const generalDoctorStatusProvider = queryOptions({
  queryKey: ['my_general_doctor_status'],
  queryFn: async () => parseGeneralDoctorStatus(await callAppRpc('my_general_doctor_status')),
});
