import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { mustStillBe, readStoredSession, signedInUserId } from '../../../core/backend/stored_session';
import { otherNationality } from '../../../core/reference/nationalities';
import type { RegistrationDraft } from './registration_questions';

export const PatientProfileService = {
  /** What the backend knows of the signed-in person already. */
  async draftFromProfile(): Promise<JsonMap> {
    const userId = signedInUserId();
    const { rest } = await readBackendClient();
    const { data, error } = await rest
      .from('profiles')
      .select('last_name, middle_name, first_name, phone, email, nationality_code')
      .eq('id', userId)
      .maybeSingle();
    if (error) throw error;
    return {
      lastName: data?.last_name ?? '',
      middleName: data?.middle_name ?? '',
      firstName: data?.first_name ?? '',
      phone: data?.phone ?? '',
      email: data?.email ?? readStoredSession()?.user?.email ?? '',
      nationalityCode: data?.nationality_code ?? 'CD',
    };
  },

  /** Opens the patient's record; answers its id. */
  async createPatientProfile(draft: RegistrationDraft): Promise<string> {
    if (!draft.termsAccepted) throw new Error('TERMS_NOT_ACCEPTED');
    if (!draft.dateOfBirth) throw new Error('DATE_OF_BIRTH_REQUIRED');
    const userId = signedInUserId();
    await callAppRpc('accept_current_legal_documents');
    mustStillBe(userId);
    return callAppRpc('create_patient_profile_v2', {
      p_date_of_birth: draft.dateOfBirth,
      p_sex: draft.sex ?? 'UNDISCLOSED',
      p_last_name: draft.lastName,
      p_middle_name: draft.middleName || null,
      p_first_name: draft.firstName,
      p_nationality_code: draft.nationalityCode === otherNationality ? null : draft.nationalityCode,
      p_phone: draft.phone || null,
      p_zone_code: draft.communeCode ?? draft.cityCode ?? draft.provinceCode,
      p_address_detail: draft.addressDetail || null,
      p_address_line: draft.addressLine || null,
      p_emergency_name: draft.contactName,
      p_emergency_relation: draft.contactRelation,
      p_emergency_phone: draft.contactPhone,
      p_emergency_address: draft.contactAddress || null,
    });
  },
};
