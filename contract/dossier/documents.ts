import type { Verdict } from '../refusal_code';

/** What the applications of professionals and organisations have in common. */

/** A document that an application needs, and how far the operator's team has got with it. */
export interface RequiredDocumentRow {
  code: string;
  label_fr: string;
  label_en: string;
  /** Null while there is none. */
  status: 'SUBMITTED' | 'ACCEPTED' | 'REJECTED' | 'CORRECTIONS_REQUIRED' | null;
  /** What is wrong with it. */
  reason: string | null;
  /** Who issues it. */
  authority: string | null;
  /** Whether its last day of validity is asked for. */
  has_expiry: boolean;
}

export interface DocumentParams {
  p_requirement_code: string;
  /** In the bucket "compliance-documents". */
  p_document_path: string;
  p_number: string | null;
  p_issuing_authority?: string | null;
  /** A calendar day. */
  p_expires_on: string | null;
}

/** Whether an application has been taken in for verification. */
export type SubmissionRow =
  | Verdict
  /** With the names of the fields that still have to be filled in. */
  | { ok: false; reason: 'FIELDS_MISSING'; missing: string[] };
