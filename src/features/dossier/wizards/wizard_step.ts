import type { FormStep } from '../../../core/form/step_page';
import type { Wording } from '../../../core/text/wording';

export interface WizardStep extends FormStep {
  /** A sentence of its own for when nothing but these answers is missing or wrong. */
  refusal?: { about: readonly string[]; sentence: Wording };
}
