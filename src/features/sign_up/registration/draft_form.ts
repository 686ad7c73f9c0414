import type { CheckedField } from './registration_checks';
import type { RegistrationDraft } from './registration_draft';

/** What the steps of the registration write into. */
export interface DraftForm {
  draft: RegistrationDraft;
  change: (changes: Partial<RegistrationDraft>) => void;
  /** What is wrong with a field, once the person wanted to go on. */
  errorOf: (field: CheckedField) => string | null;
}
