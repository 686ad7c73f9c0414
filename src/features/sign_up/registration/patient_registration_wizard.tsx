import { useState } from 'react';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormWizard, type FormWizardProps } from '../../../core/form/form_wizard';
import { createZoneCascade } from '../../../core/geo/zone_cascade';
import { usePickLocalized } from '../../../core/text/language';
import { createPasswordStore } from '../../access/password/password_question';
import { readRegistration, registrationPhotos } from './registration_questions';
import { registrationSteps } from './registration_steps';

interface PatientRegistrationWizardProps
  extends Pick<FormWizardProps, 'initial' | 'around' | 'onKeep' | 'onBack'> {
  /** "signUp" ends with the password of a new account, "completeProfile" with a review. */
  mode: 'signUp' | 'completeProfile';
  /** The names were compared with documents before, and stay as they are. */
  hasCheckedNames?: boolean;
  /** The password is empty when none was asked for. A failure is shown, and everything typed stays. */
  onSubmit: (form: JsonMap, password: string) => Promise<void>;
}

export function PatientRegistrationWizard({
  mode,
  hasCheckedNames = false,
  onSubmit,
  ...wizard
}: PatientRegistrationWizardProps) {
  const pickLocalized = usePickLocalized();
  const isNew = mode === 'signUp';
  const [password] = useState(() => (isNew ? createPasswordStore() : null));
  const [steps] = useState(() => {
    const zones = createZoneCascade(4);
    const { provinceCode, cityCode, communeCode } = readRegistration(wizard.initial.form);
    void zones.show([provinceCode, cityCode, communeCode]);
    return registrationSteps(zones, password, hasCheckedNames);
  });
  const finishLabel = isNew
    ? pickLocalized('Créer un compte', 'Create an account')
    : pickLocalized("Terminer l'inscription", 'Finish registration');
  return (
    <FormWizard
      {...wizard}
      title={isNew ? finishLabel : pickLocalized('Finaliser mon inscription', 'Complete my registration')}
      steps={steps}
      finishLabel={finishLabel}
      photosIn={registrationPhotos}
      onSubmit={(form) => onSubmit(form, password?.getState().password ?? '')}
    />
  );
}
