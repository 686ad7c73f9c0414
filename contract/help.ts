export interface HelpProcedures {
  /** Answers the id of the conversation, which takes place in Tuvela Connect. */
  start_support_conversation: { params: { p_subject: string }; answer: string };
}

export interface HelpTables {
  legal_documents: LegalDocumentRow;
}

export interface LegalDocumentRow {
  code: string;
  version: number;
  /** "RETIRED", "DRAFT_PENDING_LEGAL_REVIEW" or anything that is in force. */
  status: string;
  title_fr: string;
  title_en: string;
  body_fr: string;
  body_en: string;
}
