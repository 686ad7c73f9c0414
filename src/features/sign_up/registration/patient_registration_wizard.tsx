import { useState } from 'react';
import { useStore } from 'zustand';
import { ConfidentialNote } from '../../../core/form/confidential_note';
import { useAutosave } from '../../../core/form/use_autosave';
import { createZoneCascade } from '../../../core/geo/zone_cascade';
import { useBackGuard, usePageStep } from '../../../core/navigation/page_context';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm, type TaskSurroundings } from '../../../core/ui/pages/task_form';
import type { NewPassword } from '../../access/password/new_password';
import type { DraftForm } from './draft_form';
import styles from './patient_registration_wizard.module.css';
import {
  type CheckedField,
  checkStep,
  isFlawless,
  lastStep,
  type Problems,
  problemText,
} from './registration_checks';
import { type RegistrationDraft, tidyDraft } from './registration_draft';
import { ContactPersonStep } from './steps/contact_person_step';
import { ContactStep } from './steps/contact_step';
import { DocumentsStep } from './steps/documents_step';
import { PasswordStep } from './steps/password_step';
import { PersonalStep } from './steps/personal_step';
import { ReviewStep } from './steps/review_step';

interface PatientRegistrationWizardProps {
  /** "signUp" ends with the password of a new account, "completeProfile" with a review. */
  mode: 'signUp' | 'completeProfile';
  initial: { draft: RegistrationDraft; step: number };
  /** What the page around the wizard says and offers. */
  around: TaskSurroundings;
  /** Keeps what has been filled in so far. */
  onKeep: (entered: { draft: RegistrationDraft; step: number }) => Promise<unknown>;
  /** The password is empty when none was asked for. A failure is shown, and everything typed stays. */
  onSubmit: (draft: RegistrationDraft, password: string) => Promise<void>;
  /** From the first step; without it there is nowhere to go. */
  onBack?: () => void;
}

export function PatientRegistrationWizard(props: PatientRegistrationWizardProps) {
  const { mode, initial, around, onKeep, onSubmit, onBack } = props;
  const pickLocalized = usePickLocalized();
  const [step, showStep] = usePageStep(initial.step);
  const [draft, setDraft] = useState(initial.draft);
  const [newPassword, setNewPassword] = useState<NewPassword>({ password: '', confirmation: '' });
  const [problems, setProblems] = useState<Problems>({});
  const [zones] = useState(() => {
    const cascade = createZoneCascade(4);
    void cascade.show([draft.provinceCode, draft.cityCode, draft.communeCode]);
    return cascade;
  });
  const hasProvinces = !useStore(zones.steps)[0]?.hasFailed;
  const isNew = mode === 'signUp';
  const isLast = step === lastStep;

  useBackGuard(() => {
    if (step > 0 || !onBack) return false;
    onBack();
    return true;
  });
  useAutosave({ draft, step }, onKeep);

  const forget = (fields: object) =>
    setProblems((found) => ({
      ...found,
      ...Object.fromEntries(Object.keys(fields).map((field) => [field, false])),
    }));
  const form: DraftForm = {
    draft,
    change(changes) {
      setDraft((before) => ({ ...before, ...changes }));
      forget(changes);
    },
    errorOf(field: CheckedField) {
      const problem = problems[field];
      return problem ? problemText(pickLocalized, problem) : null;
    },
  };

  function goOn() {
    const found = checkStep(step, { draft, newPassword: isNew ? newPassword : null, hasProvinces });
    setProblems(found);
    if (!isFlawless(found)) return undefined;
    const tidied = tidyDraft(draft);
    setDraft(tidied);
    if (!isLast) {
      showStep(step + 1);
      return undefined;
    }
    return onSubmit(tidied, newPassword.password);
  }

  const { above, below, ...bar } = around;
  const finishLabel = isNew
    ? pickLocalized('Créer un compte', 'Create an account')
    : pickLocalized("Terminer l'inscription", 'Finish registration');

  return (
    <SimplePage
      {...(step === 0 && bar)}
      title={isNew ? finishLabel : pickLocalized('Finaliser mon inscription', 'Complete my registration')}
    >
      <TaskForm
        steps={[
          pickLocalized('Informations personnelles', 'Personal information'),
          pickLocalized('Coordonnées et adresse', 'Contact and address'),
          pickLocalized('Personne à contacter', 'Contact person'),
          'Documents',
          isNew ? pickLocalized('Mot de passe', 'Password') : pickLocalized('Vérification', 'Review'),
        ]}
        step={step}
        submitLabel={isLast ? finishLabel : pickLocalized('Suivant', 'Next')}
        onSubmit={goOn}
      >
        {above}
        {step === 0 && <RequiredFieldsNote />}
        {step === 0 && <PersonalStep {...form} />}
        {step === 1 && <ContactStep {...form} zones={zones} asksForEmail={isNew} />}
        {step === 2 && <ContactPersonStep {...form} />}
        {step === 3 && <DocumentsStep {...form} />}
        {isLast && isNew && (
          <PasswordStep
            value={newPassword}
            onChange={(changes) => {
              setNewPassword((before) => ({ ...before, ...changes }));
              forget(changes);
            }}
            errorOf={form.errorOf}
          />
        )}
        {isLast && !isNew && <ReviewStep draft={draft} zones={zones} onEdit={showStep} />}
        {isLast && (
          <TermsAcceptance
            accepted={draft.termsAccepted}
            error={form.errorOf('termsAccepted')}
            onChange={(termsAccepted) => form.change({ termsAccepted })}
          />
        )}
      </TaskForm>
      <ConfidentialNote />
      {below}
    </SimplePage>
  );
}

function RequiredFieldsNote() {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.intro}>
      {pickLocalized(
        "Veuillez remplir les informations ci-dessous. Les champs marqués d'un",
        'Please fill in the information below. Fields marked with',
      )}
      <span className={styles.mark}> *</span>
      {pickLocalized(' sont obligatoires.', ' are required.')}
    </p>
  );
}

interface TermsAcceptanceProps {
  accepted: boolean;
  error: string | null;
  onChange: (accepted: boolean) => void;
}

function TermsAcceptance({ accepted, error, onChange }: TermsAcceptanceProps) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.terms}>
      <CheckRow
        label={pickLocalized(
          "J'ai lu et j'accepte les conditions d'utilisation et la politique de confidentialité de Tuvela RDC.",
          'I have read and accept the Tuvela RDC terms of use and privacy policy.',
        )}
        checked={accepted}
        error={error}
        onChange={onChange}
      />
      <TextButton
        label={pickLocalized('Lire les conditions', 'Read the terms')}
        onPress={() => push('/legal')}
      />
    </div>
  );
}
