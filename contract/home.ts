export interface ShellProcedures {
  my_onboarding_state: { answer: OnboardingRow };
  platform_status: { answer: PlatformStatusRow };
}

export interface OnboardingRow {
  patient_id: string | null;
  identity_status: string | null;
  account_kind: string | null;
  org_id: string | null;
  org_status: string | null;
  pro_status: string | null;
  approved: boolean | null;
}

export interface PlatformStatusRow {
  maintenance: boolean | null;
  message_fr: string | null;
  message_en: string | null;
  /** An instant. */
  until: string | null;
}
