import { jsonMapOrEmpty } from '../../core/backend/json_map';
import { PatientRegistrationWizard } from './registration/patient_registration_wizard';
import { signUpPatient } from './sign_up';
import type { SignUpWizardProps } from './sign_up_wizards';

export function PatientSignUp({ around, kept, onKeep, onBack, onSent }: SignUpWizardProps) {
  return (
    <PatientRegistrationWizard
      mode="signUp"
      initial={{ form: jsonMapOrEmpty(kept?.form), step: Number(kept?.step ?? 0) }}
      around={around}
      onKeep={onKeep}
      onSubmit={async (form, password) => {
        const mail = await signUpPatient(form, password);
        if (mail) onSent(mail);
      }}
      onBack={onBack}
    />
  );
}
