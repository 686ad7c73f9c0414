import { PatientRegistrationWizard } from './registration/patient_registration_wizard';
import { draftFromJson, draftToJson, newRegistrationDraft } from './registration/registration_draft';
import { signUpPatient } from './sign_up';
import type { SignUpWizardProps } from './sign_up_wizards';

export function PatientSignUp({ around, kept, onKeep, onBack, onSent }: SignUpWizardProps) {
  return (
    <PatientRegistrationWizard
      mode="signUp"
      initial={{
        draft: draftFromJson(kept?.draft) ?? newRegistrationDraft(),
        step: Number(kept?.step ?? 0),
      }}
      around={around}
      onKeep={({ draft, step }) => onKeep({ draft: draftToJson(draft), step })}
      onSubmit={async (draft, password) => {
        const mail = await signUpPatient(draft, password);
        if (mail) onSent(mail);
      }}
      onBack={onBack}
    />
  );
}
