import { queryOptions } from '@tanstack/react-query';
import type { PersonalInfoParams } from '../../../contract/profile';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import type { JsonMap } from '../../core/backend/json_map';
import { signedInUserId } from '../../core/backend/stored_session';
import { textOf } from '../../core/form/text_answer';
import { contactRelations } from '../../core/reference/contact_relations';
import { joinNames } from '../../core/text/names';
import { parseDecimalField } from '../../core/text/numbers';
import { toDrcInternationalPhone } from '../../core/text/phone_number';

async function loadPersonalInformation() {
  const userId = signedInUserId();
  const { rest } = await readBackendClient();
  const [profile, patient, nameChange] = await Promise.all([
    rest
      .from('profiles')
      .select('last_name, middle_name, first_name, phone, nationality_code')
      .eq('id', userId)
      .maybeSingle()
      .throwOnError(),
    rest
      .from('patients')
      .select(
        'id, zone_code, address_detail, address_line, emergency_contact_name, emergency_contact_relation, emergency_contact_phone, emergency_contact_address, height_cm, blood_group, blood_group_verified_at',
      )
      .eq('user_id', userId)
      .maybeSingle()
      .throwOnError(),
    rest
      .from('name_change_requests')
      .select('last_name, middle_name, first_name')
      .eq('user_id', userId)
      .eq('status', 'PENDING')
      .limit(1)
      .maybeSingle()
      .throwOnError(),
  ]);
  return {
    profile: profile.data,
    patient: patient.data,
    pendingName:
      nameChange.data &&
      joinNames(nameChange.data.last_name, nameChange.data.middle_name, nameChange.data.first_name),
    weight: patient.data && (await newestWeight(patient.data.id).catch(() => null)),
  };
}

async function newestWeight(patientId: string): Promise<number | null> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('measurements')
    .select('value_canonical')
    .eq('patient_id', patientId)
    .eq('measurement_type', 'BODY_WEIGHT')
    .eq('status', 'ACTIVE')
    .order('measured_at', { ascending: false })
    .limit(1)
    .maybeSingle()
    .throwOnError();
  return data?.value_canonical ?? null;
}

/** Whatever the signed-in person can change of herself. */
export const personalInformationProvider = queryOptions({
  queryKey: ['personal_information'],
  queryFn: loadPersonalInformation,
  // A form is filled in with it, so that an old answer would undo what was saved meanwhile.
  staleTime: 0,
  gcTime: 0,
});

export type PersonalInformation = Awaited<ReturnType<typeof loadPersonalInformation>>;

/** A nationality that isn't offered has no code. */
export const otherNationality = 'OTHER';

const numberText = (value: number | null | undefined, digits?: number): string =>
  value == null ? '' : (digits === undefined ? String(value) : value.toFixed(digits)).replace('.', ',');

/** What stands in the form before anything has been changed. */
export function personalValues({ profile, patient, weight }: PersonalInformation): JsonMap {
  const relation = patient?.emergency_contact_relation;
  return {
    phone: profile?.phone ?? '',
    nationality: profile?.nationality_code ?? otherNationality,
    zone_code: patient?.zone_code ?? null,
    address_detail: patient?.address_detail ?? '',
    address_line: patient?.address_line ?? '',
    contact_name: patient?.emergency_contact_name ?? '',
    contact_relation: relation && (contactRelations.includes(relation) ? relation : 'OTHER'),
    contact_phone: patient?.emergency_contact_phone ?? '',
    contact_address: patient?.emergency_contact_address ?? '',
    height: numberText(patient?.height_cm),
    weight: numberText(weight, 1),
    blood_group: patient?.blood_group ?? null,
  };
}

export function personalInfoParams(form: JsonMap): PersonalInfoParams {
  const text = (name: string) => textOf(form[name]).trim();
  const phone = (name: string) => toDrcInternationalPhone(text(name)) ?? text(name);
  return {
    p_phone: phone('phone'),
    p_nationality_code: text('nationality') === otherNationality ? null : text('nationality') || null,
    p_zone_code: text('zone_code') || null,
    p_address_detail: text('address_detail'),
    p_address_line: text('address_line'),
    p_emergency_name: text('contact_name'),
    p_emergency_relation: text('contact_relation'),
    p_emergency_phone: phone('contact_phone'),
    p_emergency_address: text('contact_address'),
    p_height_cm: parseDecimalField(text('height')),
    p_blood_group: text('blood_group') || null,
  };
}

/** The weight that has to be recorded: one that differs from what stood in the form. */
export function changedWeight(form: JsonMap, shown: JsonMap): number | null {
  const [typed, before] = [form, shown].map(({ weight }) => parseDecimalField(textOf(weight)));
  if (typed == null) return null;
  return before == null || Math.abs(typed - before) >= 0.05 ? typed : null;
}

/** Answers why the weight wasn't taken; null when it was. */
export async function recordWeight(
  patientId: string,
  weight: number,
  clientId: string,
): Promise<string | null> {
  const [verdict] = await callAppRpc('record_measurements', {
    p_patient: patientId,
    p_items: [
      {
        client_id: clientId,
        type: 'BODY_WEIGHT',
        value: weight,
        unit: 'kg',
        measured_at: new Date().toISOString(),
        quality: 'GOOD',
      },
    ],
  });
  return verdict?.status === 'REJECTED' ? (verdict.reason ?? '') : null;
}
