import { jsonMapOrEmpty } from '../../core/backend/json_map';
import { applicationWizardFor } from '../dossier/wizards/application_wizard_for';
import { signUpApplicant } from './sign_up';
import type { SignUpWizardProps } from './sign_up_wizards';

/** Professionals and organisations apply before they have an account; the application waits for it. */
export const ApplicantSignUp = ({ kind, around, kept, onKeep, onBack, onSent }: SignUpWizardProps) =>
  applicationWizardFor({
    accountKind: kind,
    mode: 'signUp',
    initial: { form: jsonMapOrEmpty(kept?.form), step: Number(kept?.step ?? 0) },
    around,
    onKeep,
    async onSubmit(form, password) {
      const mail = await signUpApplicant(form, password);
      if (mail) onSent(mail);
    },
    onBack,
  });
