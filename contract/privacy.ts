export interface PrivacyProcedures {
  /** Everything that lets others see a record; null stands for the person's own. */
  my_privacy_center: { params: { p_patient: string | null }; answer: PrivacyCentreRow };
  /** The newest decision first. */
  my_privacy_history: {
    params: { p_patient: string | null; p_limit: number };
    answer: PrivacyDecisionRow[] | null;
  };
  /** What the signed-in professional may see of a patient. */
  my_access_rights: { params: { p_patient: string }; answer: AccessRightsRow };
  revoke_consent: { params: { p_consent: string }; answer: null };
  /** Takes back every authorisation of a professional that can be taken back. */
  end_professional_access: { params: { p_patient: string | null; p_member: string }; answer: null };
  /** Signs a phone or browser out; it has to sign in again. */
  revoke_device: { params: { p_device_id: string }; answer: null };
  revoke_caregiver: { params: { p_link: string }; answer: null };
  submit_privacy_request: { params: PrivacyRequestParams; answer: object | null };
  cancel_privacy_request: { params: { p_request: string }; answer: null };
}

/** The parts of a record that are opened one by one. */
export const privacyScopes = [
  'SUMMARY',
  'MEDICAL_RECORDS',
  'PRESCRIPTIONS',
  'MEASUREMENTS',
  'LAB_RESULTS',
  'MEDICATION_ADHERENCE',
  'DERMATOLOGY_IMAGES',
  'EMERGENCY_DATA',
  'INSURANCE_DATA',
  'GEOLOCATION',
  'AI_ANALYSIS',
] as const;
export type PrivacyScope = (typeof privacyScopes)[number];

/** What a use of somebody's data rests on. */
export type LegalBasis =
  | 'CONSENT'
  | 'CARE_RELATIONSHIP'
  | 'MEDICAL_RECORD_KEEPING'
  | 'VITAL_INTEREST'
  | 'SECURITY_TRACEABILITY'
  | 'CONTRACT';

/** In characters. */
export const longestRequestDetails = 2000;

export type PrivacyRequestKind =
  'ACCESS_COPY' | 'RECTIFY' | 'WITHDRAW_CONSENT' | 'OBJECT' | 'DELETE_DATA' | 'OTHER';

export interface PrivacyRequestParams {
  p_patient: string | null;
  p_kind: PrivacyRequestKind;
  p_target_type: null;
  p_target_id: null;
  p_details: string | null;
}

export interface PrivacyCentreRow {
  /** The rules are still being looked at by lawyers. */
  legal_validation_pending: boolean;
  consents: ConsentRow[] | null;
  shares: ActiveShareRow[] | null;
  professionals: AuthorisedProfessionalRow[] | null;
  app_devices: { id: string; model: string | null; platform: string; last_seen: string }[] | null;
  measurement_devices: { id: string; label: string | null; model: string | null }[] | null;
  caregivers: { id: string; name: string | null }[] | null;
  requests: PrivacyRequestRow[] | null;
  legal_bases: LegalBasisRow[] | null;
  ai: {
    self_use: boolean;
    provider_available: boolean;
    professionals_with_ai_scope: number | null;
  } | null;
}

export interface ConsentRow {
  id: string;
  active: boolean;
  grantee: string;
  scopes: string[] | null;
  purpose: string | null;
  legal_basis: string | null;
  expires_at: string | null;
  revocable: boolean;
}

export interface ActiveShareRow {
  id: string;
  active: boolean;
  grantee: string;
  item_type: string;
  expires_at: string;
}

export interface AuthorisedProfessionalRow {
  user_id: string;
  name: string;
  scopes: string[] | null;
  since: string | null;
}

export interface PrivacyRequestRow {
  id: string;
  kind: string;
  /** "SUBMITTED", "IN_REVIEW", "COMPLETED", "PARTIALLY_COMPLETED", "REJECTED" or another one. */
  status: string;
  details: string | null;
  /** What Tuvela answered. */
  response: string | null;
  legal_basis: string | null;
  due_at: string | null;
}

export interface LegalBasisRow {
  revocable: boolean;
  label_fr: string;
  label_en: string;
  explanation_fr: string;
  explanation_en: string;
}

export interface PrivacyDecisionRow {
  action: string;
  is_me: boolean;
  who: string;
  at: string;
}

/** In minutes, for whoever isn't let in otherwise. */
export const longestEmergencyAccess = 240;

/** What holds back a professional who looks into somebody's record. */
export type AccessRestriction =
  | 'TRANSCRIPTS_OWN_CONSULTATIONS_ONLY'
  | 'EVERY_ACCESS_LOGGED_AND_VISIBLE_TO_PATIENT'
  | 'PATIENT_CAN_WITHDRAW_AT_ANY_TIME'
  | 'MINOR_PATIENT'
  | 'NO_ACTIVE_CONSENT';

export interface AccessRightsRow {
  legal_validation_pending: boolean;
  allowed_scopes: string[] | null;
  denied_scopes: string[] | null;
  consents: Pick<ConsentRow, 'purpose' | 'legal_basis' | 'expires_at'>[] | null;
  shares: Pick<ActiveShareRow, 'item_type' | 'expires_at'>[] | null;
  restrictions: AccessRestriction[] | null;
  emergency: { break_glass_max_minutes: number | null } | null;
}
