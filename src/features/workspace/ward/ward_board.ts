import { queryOptions } from '@tanstack/react-query';
import type { InpatientRow } from '../../../../contract/workspace/ward';
import { callAppRpc } from '../../../core/backend/backend';
import { fieldsOf, type JsonMap, requireJsonMapList } from '../../../core/backend/json_map';
import { type KeptCopy, keptCopy, kindAbout, onlyOne } from '../../../core/offline/kept_copy';
import { sharedWork } from '../../../core/state/shared_work';

/** Somebody who lies in the department. */
export interface WardInpatient {
  admissionId: string;
  patientId: string;
  label: string;
  ageYears: number | null;
  admittedAt: Date;
  reason: string;
  /** The professional takes part in the care, and may open the record. */
  iHaveAccess: boolean;
}

function parseInpatient(row: JsonMap): WardInpatient {
  const { requiredText, number, flag } = fieldsOf<InpatientRow>(row);
  const ageYears = number('age_years');
  return {
    admissionId: requiredText('admission_id'),
    patientId: requiredText('patient_id'),
    label: requiredText('label'),
    ageYears: ageYears == null ? null : Math.trunc(ageYears),
    admittedAt: new Date(requiredText('admitted_at')),
    reason: requiredText('reason'),
    iHaveAccess: flag('i_have_access'),
  };
}

const loadDepartmentBoard = async (departmentId: string): Promise<JsonMap[]> =>
  requireJsonMapList(await callAppRpc('department_board', { p_department: departmentId }));

/** On her round a nurse needs to know who lies there; why is nothing to be found on a lost phone. */
const withoutReasons = (rows: JsonMap[]): JsonMap[] => rows.map((row) => ({ ...row, reason: '' }));

export const departmentBoardProvider = (departmentId: string) =>
  queryOptions({
    queryKey: ['department_board', departmentId],
    queryFn: keptCopy(
      kindAbout('ward', departmentId),
      () => loadDepartmentBoard(departmentId),
      onlyOne,
      withoutReasons,
    ),
    select: ({ data, savedAt }: KeptCopy<JsonMap[]>) => ({ inpatients: data.map(parseInpatient), savedAt }),
    ...sharedWork,
  });

export const reportDepartmentCapacity = (departmentId: string, total: number, available: number) =>
  callAppRpc('report_department_capacity', {
    p_department: departmentId,
    p_total: total,
    p_available: available,
  });
