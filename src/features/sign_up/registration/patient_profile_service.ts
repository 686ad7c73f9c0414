import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { mustStillBe, readStoredSession, signedInUserId } from '../../../core/backend/stored_session';
import { otherNationality } from '../../../core/reference/nationalities';
import type { Registration } from './registration_questions';

export const PatientProfileService = {
  /** What the backend knows of the signed-in person already. */
  async formFromProfile(): Promise<JsonMap> {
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
  async createPatientProfile(registration: Registration): Promise<string> {
    if (!registration.termsAccepted) throw new Error('TERMS_NOT_ACCEPTED');
    if (!registration.dateOfBirth) throw new Error('DATE_OF_BIRTH_REQUIRED');
    const userId = signedInUserId();
    await callAppRpc('accept_current_legal_documents');
    mustStillBe(userId);
    return callAppRpc('create_patient_profile_v2', {
      p_date_of_birth: registration.dateOfBirth,
      p_sex: registration.sex ?? 'UNDISCLOSED',
      p_last_name: registration.lastName,
      p_middle_name: registration.middleName || null,
      p_first_name: registration.firstName,
      p_nationality_code:
        registration.nationalityCode === otherNationality ? null : registration.nationalityCode,
      p_phone: registration.phone || null,
      p_zone_code: registration.communeCode ?? registration.cityCode ?? registration.provinceCode,
      p_address_detail: registration.addressDetail || null,
      p_address_line: registration.addressLine || null,
      p_emergency_name: registration.contactName,
      p_emergency_relation: registration.contactRelation,
      p_emergency_phone: registration.contactPhone,
      p_emergency_address: registration.contactAddress || null,
    });
  },
};
