import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { mustStillBe, readStoredSession, signedInUserId } from '../../../core/backend/stored_session';
import { newRegistrationDraft, type RegistrationDraft } from './registration_draft';

const textOrNull = (text: string): string | null => text.trim() || null;

export const PatientProfileService = {
  /** A draft with what the backend knows of the signed-in person already. */
  async draftFromProfile(): Promise<RegistrationDraft> {
    const userId = signedInUserId();
    const { rest } = await readBackendClient();
    const { data, error } = await rest
      .from('profiles')
      .select('last_name, middle_name, first_name, phone, email, nationality_code')
      .eq('id', userId)
      .maybeSingle();
    if (error) throw error;
    return newRegistrationDraft({
      lastName: data?.last_name ?? '',
      middleName: data?.middle_name ?? '',
      firstName: data?.first_name ?? '',
      phone: data?.phone ?? '',
      email: data?.email ?? readStoredSession()?.user?.email ?? '',
      nationalityCode: data?.nationality_code ?? 'CD',
    });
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
      p_last_name: draft.lastName.trim(),
      p_middle_name: textOrNull(draft.middleName),
      p_first_name: draft.firstName.trim(),
      p_nationality_code: draft.nationalityCode,
      p_phone: textOrNull(draft.phone),
      p_zone_code: draft.communeCode ?? draft.cityCode ?? draft.provinceCode,
      p_address_detail: textOrNull(draft.addressDetail),
      p_address_line: textOrNull(draft.addressLine),
      p_emergency_name: draft.contactName.trim(),
      p_emergency_relation: draft.contactRelation,
      p_emergency_phone: draft.contactPhone,
      p_emergency_address: textOrNull(draft.contactAddress),
    });
  },
};
