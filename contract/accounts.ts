export interface AccountProcedures {
  register_session: { params: RegisterSessionParams; answer: SessionRegistrationRow };
  logout_session: { answer: null };
  current_user_id: { answer: string | null };
  touch_session: { answer: null };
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
  | { status: 'ACTIVE'; session_id: string; replaced_auth_session_id?: string | null }
  | {
      status: 'CONFIRMATION_REQUIRED';
      existing?: { platform?: string | null; model?: string | null; last_activity?: string };
    }
  | { status: 'DEVICE_REVOKED' }
  | { status: 'ACCOUNT_NOT_ACTIVE' };

export interface IdentityTables {
  account_identity: { user_id: string; status: string };
}

export interface AccountRequests {
  'POST /identity/phone/otp': {
    body: { phone: string; locale: 'fr' | 'en' };
    answer: { challenge_id: string; phone_suffix: string };
  };
}
