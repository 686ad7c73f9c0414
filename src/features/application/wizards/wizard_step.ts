import type { Wording } from '../../../core/text/wording';
import type { FormStep } from '../form/application_step_page';

export interface WizardStep extends FormStep {
  /** What is said when something on the step is missing, instead of the usual sentence. */
  refusal?: Wording;
}
