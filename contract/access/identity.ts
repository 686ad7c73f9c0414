export interface AccountProcedures {
  register_session: { params: RegisterSessionParams; answer: SessionRegistrationRow };
  logout_session: { answer: null };
  current_user_id: { answer: string | null };
  touch_session: { answer: null };
  /** The code of an SMS, for the challenge that "POST /identity/phone/otp" answered. */
  verify_phone_otp: { params: { p_challenge: string; p_code: string }; answer: PhoneCheckRow };
  submit_identity_document: { params: IdentityDocumentParams; answer: null };
}

export interface RegisterSessionParams {
  p_device_identifier: string;
  p_platform: string;
  p_model: string | null;
  p_os_version: string | null;
  p_app_version: string;
  p_ip_metadata: Record<string, never>;
  /** True once the person has agreed to sign the other device out. */
  p_confirm_replace: boolean;
}

export type SessionRegistrationRow =
  | { status: 'ACTIVE'; session_id: string; replaced_auth_session_id: string | null }
  | {
      status: 'CONFIRMATION_REQUIRED';
      existing: { platform: string | null; model: string | null; last_activity: string };
    }
  | { status: 'DEVICE_REVOKED' }
  | { status: 'ACCOUNT_NOT_ACTIVE' };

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

export interface AccountRequests {
  'POST /identity/phone/otp': {
    body: { phone: string; locale: 'fr' | 'en' };
    answer: { challenge_id: string; phone_suffix: string };
  };
}
