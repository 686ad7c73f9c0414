import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { JsonMap } from '../backend/json_map';
import { useBackGuard, usePageStep } from '../navigation/page_context';
import { deleteStoredFile } from '../platform/file_store';
import { usePickLocalized } from '../text/language';
import { useWording, type Wording } from '../text/wording';
import { BrandHeader } from '../ui/brand/brand_header';
import { AppTopBar } from '../ui/pages/app_top_bar';
import { PageBody } from '../ui/pages/page_body';
import { TaskForm } from '../ui/pages/task_form';
import { ConfidentialNote } from './confidential_note';
import { FormMapProvider } from './form_field';
import type { FormItem } from './form_item';
import { FormItems } from './form_items';
import { createFormMap, type FormMap } from './form_map';
import { checkForm } from './form_problems';
import styles from './form_wizard.module.css';
import { LostPhoto } from './lost_photo';
import { useAutosave } from './use_autosave';

export interface WizardStep {
  title: Wording;
  items: readonly FormItem[];
  /** A sentence of its own for when nothing but these answers is missing or wrong. */
  refusal?: { about: readonly string[]; sentence: Wording };
  /** The button stays off until this is ticked. */
  needs?: string;
}

/** What has been filled in so far. */
export interface EnteredForm {
  form: JsonMap;
  /** Counted from 0. */
  step: number;
}

/** What a page adds to a wizard that others use as well. */
export interface WizardSurroundings {
  /** Stands above the title: what the wizard is for, and other ways that must be seen before it is filled in. */
  above?: ReactNode;
  /** Stands below the fields: what is good to know, and other ways to go. */
  below?: ReactNode;
}

export interface FormWizardProps {
  title: string;
  steps: readonly WizardStep[];
  /** What the button of the last step says. */
  finishLabel: string;
  initial: EnteredForm;
  around: WizardSurroundings;
  /** Stands above the steps: what is asked here, and how. */
  intro?: ReactNode;
  /** Says more than the marks on the fields when something is missing. */
  incomplete?: Wording;
  /** The photos that were taken for the form; one that another has replaced is deleted. */
  photosIn: (form: JsonMap) => readonly string[];
  onKeep: (entered: EnteredForm) => Promise<unknown>;
  /** A failure is shown, and everything typed stays. */
  onSubmit: (form: JsonMap) => Promise<void>;
  /** From the first step; without it there is nowhere to go. */
  onBack?: () => void;
}

/**
 * Leads through the steps of a registration: forward once a step is complete, and back without losing anything. Its
 * page says where the answers are kept, because there may be no account yet.
 */
export function FormWizard(props: FormWizardProps) {
  const { title, steps, finishLabel, initial, around, intro, incomplete } = props;
  const { photosIn, onKeep, onSubmit, onBack } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [step, showStep] = usePageStep(initial.step);
  const [form] = useState(() => createFormMap(initial.form));
  const [refusal, setRefusal] = useState<{ step: number; sentence?: Wording } | null>(null);
  const isLast = step === steps.length - 1;
  const shown = steps[step];
  // It goes once everything that it speaks of has been filled in.
  const isIncomplete = useStore(form.state, ({ problems }) => Object.keys(problems).length > 0);
  const isReady = useStore(form.state, ({ values }) => !shown?.needs || values[shown.needs] === true);
  const sentence = isIncomplete && refusal?.step === step && refusal.sentence;

  useBackGuard(() => {
    if (step > 0 || !onBack) return false;
    onBack();
    return true;
  });

  function goOn() {
    const { items = [], refusal: own } = shown ?? {};
    if (!checkForm(form, items)) {
      const wrong = Object.keys(form.state.getState().problems);
      const isOwn = own && wrong.every((name) => own.about.includes(name));
      setRefusal({ step, sentence: isOwn ? own.sentence : incomplete });
      return undefined;
    }
    setRefusal(null);
    if (isLast) return onSubmit(form.values());
    showStep(step + 1);
    return undefined;
  }

  return (
    <>
      <AppTopBar
        icons={
          <span className={styles.brand}>
            <BrandHeader tagline={false} />
          </span>
        }
      />
      <PageBody>
        {around.above}
        <h1 className={styles.title} tabIndex={-1}>
          {title}
        </h1>
        {intro}
        <TaskForm
          steps={steps.map((each) => text(each.title))}
          step={step}
          refusal={sentence ? text(sentence) : null}
          submitLabel={isLast ? finishLabel : pickLocalized('Suivant', 'Next')}
          disabled={!isReady}
          onSubmit={goOn}
        >
          <FormMapProvider form={form}>
            <LostPhoto photosIn={photosIn} />
            <FormItems items={shown?.items ?? []} />
          </FormMapProvider>
        </TaskForm>
        <ConfidentialNote />
        {around.below}
      </PageBody>
      <Autosave {...{ form, step, photosIn, onKeep }} />
    </>
  );
}

interface AutosaveProps extends Pick<FormWizardProps, 'photosIn' | 'onKeep'> {
  form: FormMap;
  step: number;
}

/** Stands apart, so that a key stroke doesn't draw the whole step again. */
function Autosave({ form, step, photosIn, onKeep }: AutosaveProps) {
  const values = useStore(form.state, (state) => state.values);
  const [taken] = useState(() => new Set<string>());
  // Each one counts, also where another has replaced it before it was kept.
  useEffect(() => {
    for (const photo of photosIn(values)) taken.add(photo);
  }, [taken, values, photosIn]);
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
