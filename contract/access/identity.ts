/** By what somebody can prove who she is; the preferred one first. */
export const identityDocumentTypes = [
  'NATIONAL_ID_CARD',
  'VOTER_CARD',
  'PASSPORT',
  'OTHER_OFFICIAL_DOCUMENT',
] as const;
export type IdentityDocumentType = (typeof identityDocumentTypes)[number];

export interface IdentityProcedures {
  /** The code of an SMS, for the challenge that "POST /identity/phone/otp" answered. */
  verify_phone_otp: { params: { p_challenge: string; p_code: string }; answer: PhoneCheckRow };
  submit_identity_document: { params: IdentityDocumentParams; answer: null };
}

export type PhoneCheckRow = { verified: true } | { verified: false; attempts_left: number };

export interface IdentityDocumentParams {
  p_type: string;
  p_number: string;
  /** Both in the bucket "identity-documents". */
  p_front_path: string;
  p_back_path: string | null;
  p_issued_on: string | null;
  p_expires_on: string | null;
  p_issuing_authority: string | null;
  /** The name of a document of another kind. */
  p_other_label: string | null;
}

export interface IdentityTables {
  account_identity: { user_id: string; status: string };
}

export interface IdentityRequests {
  'POST /identity/phone/otp': {
    body: { phone: string; locale: 'fr' | 'en' };
    answer: { challenge_id: string; phone_suffix: string };
  };
}
