import { queryOptions } from '@tanstack/react-query';
import type { HomeSummaryRow } from '../../../contract/account';
import { callAppRpc } from '../backend/backend';
import { fieldsOf, jsonMapOrEmpty } from '../backend/json_map';
import { remembered } from '../offline/kept_for_one';

/** Who the signed-in person is and how to reach her. */
export interface HomeSummary {
  fullName: string;
  email: string | null;
  phone: string | null;
  photoPath: string | null;
  accountKind: string;
  verified: boolean;
  age: number | null;
  /** "FEMALE" is the one value that changes what is offered. */
  sex: string | null;
  zoneLabel: string | null;
  addressDetail: string | null;
  addressLine: string | null;
  patientId: string | null;
}

function parseHomeSummary(answer: unknown): HomeSummary {
  const fields = fieldsOf<HomeSummaryRow>(jsonMapOrEmpty(answer));
  const age = fields.number('age');
  return {
    fullName: fields.text('full_name') ?? '',
    email: fields.text('email'),
    phone: fields.text('phone'),
    photoPath: fields.text('photo_path'),
    accountKind: fields.text('account_kind') ?? 'PATIENT',
    verified: fields.flag('verified'),
    age: age == null ? null : Math.trunc(age),
    sex: fields.text('sex'),
    zoneLabel: fields.text('zone_label'),
    addressDetail: fields.text('address_detail'),
    addressLine: fields.text('address_line'),
    patientId: fields.text('patient_id'),
  };
}

export const homeSummaryProvider = queryOptions({
  queryKey: ['my_home_summary'],
  queryFn: remembered(
    'tuvela.home_summary',
    () => callAppRpc('my_home_summary'),
    (answer) => (answer === null ? null : parseHomeSummary(answer)),
  ),
});
