import type { FormStep } from '../../../core/form/application_step_page';
import type { Wording } from '../../../core/text/wording';

export interface WizardStep extends FormStep {
  /** What is said when something on the step is missing, instead of the usual sentence. */
  refusal?: Wording;
}
