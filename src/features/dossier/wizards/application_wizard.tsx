import { useState } from 'react';
import { accountKindLabel } from '../../../core/account/account_kinds';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormWizard, type FormWizardProps, type WizardStep } from '../../../core/form/form_wizard';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { createPasswordStore, type PasswordStore } from '../../access/password/password_question';
import { photosIn } from '../documents/form_photos';

/** With "signUp" the last step opens the account, with "complete" it sends the application of an open one. */
export type WizardMode = 'signUp' | 'complete';

export interface ApplicationWizardProps
  extends Pick<FormWizardProps, 'initial' | 'around' | 'onKeep' | 'onBack'> {
  accountKind: string;
  mode: WizardMode;
  /** The password is empty when none was asked for. A failure is shown, and everything typed stays. */
  onSubmit: (form: JsonMap, password: string) => Promise<void>;
}

interface WizardProps extends ApplicationWizardProps {
  stepsFor: (accountKind: string, password: PasswordStore | null) => WizardStep[];
}

const incomplete: Wording = [
  'Complétez les champs obligatoires (*) et les documents demandés.',
  'Complete the required fields (*) and requested documents.',
];

/** Leads through the steps of an application. */
export function ApplicationWizard({ accountKind, mode, onSubmit, stepsFor, ...wizard }: WizardProps) {
  const pickLocalized = usePickLocalized();
  const [password] = useState(() => (mode === 'signUp' ? createPasswordStore() : null));
  const [steps] = useState(() => stepsFor(accountKind, password));
  return (
    <FormWizard
      {...wizard}
      title={
        pickLocalized('Inscription : ', 'Signing up as: ') + accountKindLabel(pickLocalized, accountKind)
      }
      steps={steps}
      finishLabel={
        mode === 'signUp'
          ? pickLocalized('Créer un compte', 'Create an account')
          : pickLocalized('Envoyer pour vérification', 'Send for verification')
      }
      incomplete={incomplete}
      photosIn={photosIn}
      onSubmit={(form) => onSubmit(form, password?.getState().password ?? '')}
    />
  );
}
