interface ImportMetaEnv {
  readonly VITE_BACKEND_URL?: string;
  readonly VITE_BACKEND_KEY?: string;
  readonly VITE_SERVICE_URL?: string;
  readonly VITE_COMPANY_NAME?: string;
  readonly VITE_SUPPORT_EMAIL?: string;
  /** With its spaces, as people read it. */
  readonly VITE_SUPPORT_PHONE?: string;
  /** Separated by commas. */
  readonly VITE_EMERGENCY_NUMBERS?: string;
}
