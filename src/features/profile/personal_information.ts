import { queryOptions } from '@tanstack/react-query';
import type { PersonalInfoParams } from '../../../contract/profile';
import { currentHolders, freshFor } from '../../core/account/holders';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { signedInUserId } from '../../core/backend/stored_session';
import { Refusal } from '../../core/errors/refusal';
import { contactRelationOf } from '../../core/reference/contact_relations';
import { otherNationality } from '../../core/reference/nationalities';
import { serverNow } from '../../core/state/server_clock';
import { joinNames } from '../../core/text/names';
import { decidedName } from './asked_name';
import type { PersonalAnswers } from './personal_questions';

const fullNameOf = (names: Record<'last_name' | 'middle_name' | 'first_name', string | null>): string =>
  joinNames(names.last_name, names.middle_name, names.first_name);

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
  const pendingName = nameChange.data && fullNameOf(nameChange.data);
  // Nothing tells when it is accepted: as long as it waits, each page that names her asks anew.
  const holders = currentHolders();
  holders.setQueryDefaults(homeSummaryProvider.queryKey, { staleTime: pendingName ? 0 : freshFor });
  const ownName = profile.data ? fullNameOf(profile.data) : '';
  const decided = await decidedName(ownName, pendingName).catch(() => null);
  // The pages below still show the name that she had.
  if (decided?.isAccepted) void holders.invalidateQueries(homeSummaryProvider);
  return {
    profile: profile.data,
    patient: patient.data,
    pendingName,
    decidedName: decided,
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

/** What stands in the form before anything has been changed. */
export function knownAnswers({ profile, patient, weight }: PersonalInformation): PersonalAnswers {
  const relation = patient?.emergency_contact_relation;
  return {
    phone: profile?.phone ?? '',
    nationality: profile?.nationality_code ?? otherNationality,
    zone: patient?.zone_code ?? null,
    addressDetail: patient?.address_detail ?? '',
    addressLine: patient?.address_line ?? '',
    contactName: patient?.emergency_contact_name ?? '',
    contactRelation: relation ? contactRelationOf(relation) : null,
    contactPhone: patient?.emergency_contact_phone ?? '',
    contactAddress: patient?.emergency_contact_address ?? '',
    height: patient?.height_cm ?? null,
    weight: weight && Number(weight.toFixed(1)),
    bloodGroup: patient?.blood_group ?? null,
  };
}

/** Whether a weight tells more than the newest one, which the form rounds. */
export const isNewWeight = (weight: number, shown: number | null, newest: number | null): boolean =>
  weight !== shown && (newest == null || Math.abs(weight - newest) > 0.0499);

/** A code that this version doesn't offer has no answer, and stays as it is known. */
export function personalInfoParams(answers: PersonalAnswers, known: PersonalAnswers): PersonalInfoParams {
  const nationality = answers.nationality ?? known.nationality;
  return {
    p_phone: answers.phone,
    p_nationality_code: nationality === otherNationality ? null : nationality,
    p_zone_code: answers.zone,
    p_address_detail: answers.addressDetail,
    p_address_line: answers.addressLine,
    p_emergency_name: answers.contactName,
    p_emergency_relation: answers.contactRelation ?? '',
    p_emergency_phone: answers.contactPhone,
    p_emergency_address: answers.contactAddress,
    p_height_cm: answers.height,
    p_blood_group: answers.bloodGroup ?? known.bloodGroup,
  };
}

export async function recordWeight(patientId: string, weight: number, clientId: string): Promise<void> {
  const [verdict] = await callAppRpc('record_measurements', {
    p_patient: patientId,
    p_items: [
      {
        client_id: clientId,
        type: 'BODY_WEIGHT',
        value: weight,
        unit: 'kg',
        measured_at: serverNow().toISOString(),
        quality: 'GOOD',
      },
    ],
  });
  if (verdict?.status === 'REJECTED') throw new Refusal(verdict.reason ?? '');
}
