/** In characters. */
export const longestRecoveryMessage = 500;

export interface AccountSecurityProcedures {
  my_identity_overview: { answer: IdentityOverviewRow };
  /** Whether a partner that checks faces is in service. */
  my_biometric_status: { answer: { provider_configured: boolean | null } };
  /** An agent looks into it; the overview tells how far it has got. */
  request_account_recovery: { params: { p_reason: RecoveryReason; p_message: string }; answer: null };
  cancel_account_recovery: { params: { p_id: string }; answer: null };
}

export const recoveryReasons = ['MATCH_DETECTED', 'LOST_PHONE', 'OTHER'] as const;
export type RecoveryReason = (typeof recoveryReasons)[number];

/** Everything that ties an account to one real person. */
export interface IdentityOverviewRow {
  status: string | null;
  person_code: string | null;
  roles: string[] | null;
  documents: { type: string; masked: string | null; status: string }[] | null;
  recovery_requests: RecoveryRequestRow[] | null;
  /** The details look like those of another account; nothing about that account is told. */
  possible_existing_account: boolean | null;
  phone: string | null;
  phone_verified: boolean | null;
  email: string | null;
  email_verified: boolean | null;
  represented: unknown[] | null;
}

export type RecoveryStatus = 'OPEN' | 'INFO_REQUESTED' | 'APPROVED' | 'REJECTED' | 'CANCELLED';

export interface RecoveryRequestRow {
  id: string;
  status: RecoveryStatus;
  created_at: string | null;
  /** What the agent wrote to the person. */
  user_note: string | null;
}
