export interface HomeProcedures {
  platform_status: { answer: PlatformStatusRow };
}

export interface PlatformStatusRow {
  maintenance: boolean | null;
  message_fr: string | null;
  message_en: string | null;
  /** An instant. */
  until: string | null;
}
