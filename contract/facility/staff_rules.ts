import type { StaffCategory, StaffRelation } from './staff';

/** A paper that a facility's declarations must carry, as the platform or the facility itself has laid down. */
export interface StaffRequirement {
  id: string;
  label_fr: string;
  label_en: string;
  mandatory: boolean;
  /** The facility's own rule, which it may change. */
  internal: boolean;
  active: boolean | null;
  /** Whether an authority has confirmed what the platform asks for. */
  legal_status: LegalStatus | null;
  /** All of them when there is none. */
  categories: StaffCategory[] | null;
  relation_types: StaffRelation[] | null;
  has_expiry: boolean;
  source_note: string | null;
}

export type LegalStatus = 'CONFIRMED' | 'TO_CONFIRM';

export interface DocumentRuleChanges {
  label_fr: string;
  mandatory: boolean;
  has_expiry: boolean;
  active: boolean;
  categories: StaffCategory[];
  relation_types: StaffRelation[];
  source_note: string;
}

/** What a declaration of some category will be asked for. */
export type ExpectedDocumentRow = Pick<
  StaffRequirement,
  'label_fr' | 'label_en' | 'mandatory' | 'legal_status' | 'internal'
>;
