import { queryOptions } from '@tanstack/react-query';
import type { NewQualityControl, QualityControlRow } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { vocabulary } from '../../../core/text/vocabulary';

export const verdicts = vocabulary({ PASS: ['Conforme', 'Pass'], FAIL: ['Non conforme', 'Fail'] }, 'FAIL');

const daysShown = 60;

/** What a laboratory has controlled lately. */
export const qualityControlsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['lab_qc_list', organisationId],
    queryFn: async () =>
      (await callAppRpc('lab_qc_list', { p_org: organisationId, p_days: daysShown })) ?? [],
    staleTime: 0,
  });

const compared = [
  'result',
  'equipment',
  'test_name',
  'control_level',
  'expected_value',
  'measured_value',
  'unit',
  'anomaly',
  'corrective_action',
] as const;

/** Whether a control of the list is the one that was sent; what is empty comes back as nothing. */
export const isSameControl = (row: QualityControlRow, sent: NewQualityControl): boolean =>
  compared.every((name) => String(row[name] ?? '') === sent[name]);
