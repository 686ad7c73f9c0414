import type { OrganisationType } from './dossier/organisation';
import type { VerificationStatus } from './dossier/verification';

/** Who treats patients, and may be called to an emergency. */
const careProfessions = ['DOCTOR', 'NURSE', 'MIDWIFE', 'PARAMEDIC'] as const;
export type CareProfession = (typeof careProfessions)[number];
export const isCareProfession = (kind: unknown): kind is CareProfession =>
  careProfessions.some((profession) => profession === kind);

/** Who can open an account, in the order in which the kinds are offered. */
export const accountKinds = [
  'PATIENT',
  ...careProfessions,
  'HOSPITAL',
  'PHARMACY',
  'LABORATORY',
  'AMBULANCE',
  'INSURANCE',
] as const;
export type AccountKind = (typeof accountKinds)[number];

/** The type under which an organisation of that kind applies. */
export const OrganisationTypeByKind = {
  HOSPITAL: 'HOSPITAL',
  PHARMACY: 'PHARMACY',
  LABORATORY: 'LABORATORY',
  AMBULANCE: 'AMBULANCE_SERVICE',
  INSURANCE: 'INSURANCE',
} as const satisfies Partial<Record<AccountKind, OrganisationType>>;

/** Whether an organisation stands behind the account, not a person. */
export const hasOrganisationType = (kind: string): kind is keyof typeof OrganisationTypeByKind =>
  Object.hasOwn(OrganisationTypeByKind, kind);

/** How far somebody has proved who she is. */
export type IdentityStatus =
  | 'NOT_SUBMITTED'
  | 'SUBMITTED'
  | 'VERIFIED'
  | 'TO_CONFIRM'
  | 'CORRECTIONS_REQUIRED'
  | 'EXPIRED'
  | 'SUSPENDED'
  | 'REJECTED';

export interface AccountProcedures {
  register_session: { params: RegisterSessionParams; answer: SessionRegistrationRow };
  logout_session: { answer: null };
  current_user_id: { answer: string | null };
  touch_session: { answer: null };
  my_onboarding_state: { answer: OnboardingRow };
  my_home_summary: { answer: HomeSummaryRow | null };
  my_workspace: { answer: WorkspaceRow };
  /** The path in the bucket "profile-photos". */
  set_my_profile_photo: { params: { p_path: string }; answer: null };
}

export interface HomeSummaryRow {
  full_name: string | null;
  email: string | null;
  phone: string | null;
  photo_path: string | null;
  account_kind: string | null;
  verified: boolean | null;
  age: number | null;
  sex: string | null;
  zone_label: string | null;
  address_detail: string | null;
  address_line: string | null;
  patient_id: string | null;
}

export interface WorkspaceRow {
  verified_professional: boolean | null;
  mfa_ok: boolean | null;
  roles: string[] | null;
  can_prescribe: boolean | null;
  eligible_responder: boolean | null;
  responder_available: boolean | null;
  departments: DepartmentRow[] | null;
  organizations: OrganisationRow[] | null;
}

export interface DepartmentRow {
  department_id: string;
  name: string;
  org_name: string;
}

export interface OrganisationRow {
  org_id: string;
  name: string;
  type: string;
  verified: boolean | null;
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

export interface OnboardingRow {
  patient_id: string | null;
  identity_status: IdentityStatus | null;
  account_kind: string | null;
  org_id: string | null;
  org_status: VerificationStatus | null;
  pro_status: VerificationStatus | null;
  approved: boolean | null;
}
