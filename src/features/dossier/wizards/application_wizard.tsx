import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { accountKindLabel } from '../../../core/account/account_kinds';
import type { JsonMap } from '../../../core/backend/json_map';
import { createFormMap, type FormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { StepPage } from '../../../core/form/step_page';
import { useAutosave } from '../../../core/form/use_autosave';
import { useBackGuard, usePageStep } from '../../../core/navigation/page_context';
import { deleteStoredFile } from '../../../core/platform/file_store';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import type { TaskSurroundings } from '../../../core/ui/pages/task_form';
import { photosIn } from '../documents/form_photos';
import { createPasswordStore, type PasswordStore } from './application_account_step';
import type { WizardStep } from './wizard_step';
/** With "signUp" the last step opens the account, with "complete" it sends the application of an open one. */
export type WizardMode = 'signUp' | 'complete';

export interface EnteredApplication {
  form: JsonMap;
  step: number;
}

export interface ApplicationWizardProps {
  accountKind: string;
  mode: WizardMode;
  initial: EnteredApplication;
  /** What the page around the wizard says and offers. */
  around: TaskSurroundings;
  /** Keeps what has been filled in so far. */
  onKeep: (entered: EnteredApplication) => Promise<void>;
  /** The password is empty when none was asked for. A failure is shown, and everything typed stays. */
  onSubmit: (form: JsonMap, password: string) => Promise<void>;
  /** From the first step; without it there is nowhere to go. */
  onBack?: () => void;
}

interface WizardProps extends ApplicationWizardProps {
  stepsFor: (accountKind: string, password: PasswordStore | null) => WizardStep[];
}

const incomplete: Wording = [
  'Complétez les champs obligatoires (*) et les documents demandés.',
  'Complete the required fields (*) and requested documents.',
];

/** Leads through the steps of an application: forward once a step is complete, and back without losing anything. */
export function ApplicationWizard(props: WizardProps) {
  const { accountKind, mode, initial, around, onKeep, onSubmit, onBack, stepsFor } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [step, showStep] = usePageStep(initial.step);
  const [password] = useState(() => (mode === 'signUp' ? createPasswordStore() : null));
  const [steps] = useState(() => stepsFor(accountKind, password));
  const [form] = useState(() => createFormMap(initial.form));
  const [refusal, setRefusal] = useState<{ step: number; sentence: Wording } | null>(null);
  const isLast = step === steps.length - 1;
  // It goes once everything that it speaks of has been filled in.
  const isIncomplete = useStore(form.state, ({ problems }) => Object.keys(problems).length > 0);

  useBackGuard(() => {
    if (step > 0 || !onBack) return false;
    onBack();
    return true;
  });

  function goOn() {
    const { items = [], refusal: own } = steps[step] ?? {};
    if (!checkForm(form, items)) {
      const wrong = Object.keys(form.state.getState().problems);
      const isOwn = own && wrong.every((name) => own.about.includes(name));
      setRefusal({ step, sentence: isOwn ? own.sentence : incomplete });
      return undefined;
    }
    setRefusal(null);
    if (isLast) return onSubmit(form.values(), password?.getState().password ?? '');
    showStep(step + 1);
    return undefined;
  }

  const title =
    pickLocalized('Inscription : ', 'Signing up as: ') + accountKindLabel(pickLocalized, accountKind);
  const finishLabel =
    mode === 'signUp'
      ? pickLocalized('Créer un compte', 'Create an account')
      : pickLocalized('Envoyer pour vérification', 'Send for verification');

  return (
    <>
      <StepPage
        around={around}
        title={title}
        form={form}
        steps={steps}
        current={step}
        refusal={isIncomplete && refusal?.step === step ? text(refusal.sentence) : null}
        nextLabel={isLast ? finishLabel : pickLocalized('Suivant', 'Next')}
        onNext={goOn}
      />
      <Autosave form={form} step={step} onKeep={onKeep} />
    </>
  );
}

interface AutosaveProps extends Pick<ApplicationWizardProps, 'onKeep'> {
  form: FormMap;
  step: number;
}

/** Stands apart, so that a key stroke doesn't draw the whole step again. */
function Autosave({ form, step, onKeep }: AutosaveProps) {
  const values = useStore(form.state, (state) => state.values);
  const [taken] = useState(() => new Set<string>());
  // Each one counts, also where another has replaced it before it was kept.
  useEffect(() => {
    for (const photo of photosIn(values)) taken.add(photo);
  }, [taken, values]);
  useAutosave({ form: values, step }, async (entered) => {
    await onKeep(entered);
    // Not before: what is kept must never name a photo that is gone.
    const needed = [...photosIn(entered.form), ...photosIn(form.values())];
    for (const photo of taken) {
      if (needed.includes(photo)) continue;
      await deleteStoredFile(photo);
      taken.delete(photo);
    }
  });
  return null;
}
