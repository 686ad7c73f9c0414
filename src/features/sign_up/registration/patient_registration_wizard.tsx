import { useState } from 'react';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormWizard, type FormWizardProps } from '../../../core/form/form_wizard';
import { createZoneCascade } from '../../../core/geo/zone_cascade';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { createPasswordStore } from '../../access/password/password_question';
import styles from './patient_registration_wizard.module.css';
import { readRegistration, registrationPhotos } from './registration_questions';
import { registrationSteps } from './registration_steps';

const createAccount: Wording = ['Créer un compte', 'Create an account'];

/** "signUp" ends with the password of a new account, "completeProfile" with a review. */
type RegistrationMode = 'signUp' | 'completeProfile';

const titles = {
  signUp: createAccount,
  completeProfile: ['Finaliser mon inscription', 'Complete my registration'],
} satisfies Record<RegistrationMode, Wording>;

const finishLabels: Record<RegistrationMode, Wording> = {
  signUp: createAccount,
  completeProfile: ["Terminer l'inscription", 'Finish registration'],
};

interface PatientRegistrationWizardProps
  extends Pick<FormWizardProps, 'initial' | 'around' | 'onKeep' | 'onBack'> {
  mode: RegistrationMode;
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
  const text = useWording();
  const pickLocalized = usePickLocalized();
  const [password] = useState(() => (mode === 'signUp' ? createPasswordStore() : null));
  const [steps] = useState(() => {
    const zones = createZoneCascade(4);
    const { provinceCode, cityCode, communeCode } = readRegistration(wizard.initial.form);
    void zones.show([provinceCode, cityCode, communeCode]);
    return registrationSteps(zones, password, hasCheckedNames);
  });
  return (
    <FormWizard
      {...wizard}
      title={text(titles[mode])}
      steps={steps}
      intro={
        <p className={styles.intro}>
          {pickLocalized(
            "Veuillez remplir les informations ci-dessous. Les champs marqués d'un",
            'Please fill in the information below. Fields marked with',
          )}
          <span className={styles.mark}> *</span>
          {pickLocalized(' sont obligatoires.', ' are required.')}
        </p>
      }
      finishLabel={text(finishLabels[mode])}
      photosIn={registrationPhotos}
      onSubmit={(form) => onSubmit(form, password?.getState().password ?? '')}
    />
  );
}
