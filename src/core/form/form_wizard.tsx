import { useEffect } from 'react';
import type { JsonMap } from '../backend/json_map';
import type { Explain } from '../errors/refusal';
import { usePage, usePageStep } from '../navigation/page_context';
import { usePickLocalized } from '../text/language';
import { useWording, type Wording } from '../text/wording';
import { Spinner } from '../ui/pages/spinner';
import { TaskForm } from '../ui/pages/task_form';
import { FormMapProvider } from './form_field';
import type { Questions } from './form_item';
import { FormItems } from './form_items';
import { type Asking, useKeptOf, useQuestions } from './use_questions';

/** A list of them is written `[...] as const satisfies readonly QuestionStep[]`. */
export interface QuestionStep {
  title: Wording;
  items: Questions;
}

interface FormWizardProps<Steps extends readonly QuestionStep[]>
  extends Omit<Asking<Steps[number]['items']>, 'questions' | 'isReady'> {
  steps: Steps;
  /** What the button of the last step says. */
  submitLabel: string;
  explain?: Explain;
}

/** The same as `FormTask`, step by step: forward once a step is complete, and back without losing anything. */
export function FormWizard<const Steps extends readonly QuestionStep[]>(props: FormWizardProps<Steps>) {
  const kept = useKeptOf(props);
  return kept ? <Wizard {...props} kept={kept} /> : <Spinner />;
}

function Wizard<const Steps extends readonly QuestionStep[]>({
  kept,
  steps,
  submitLabel,
  explain,
  ...asking
}: FormWizardProps<Steps> & { kept: JsonMap }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const questions: Steps[number]['items'] = steps.flatMap(({ items }) => items);
  const { form, check, send } = useQuestions({ ...asking, questions }, kept);
  const [step, showStep] = usePageStep(Math.min(Number(kept.step ?? 0), steps.length - 1));
  const isLast = step === steps.length - 1;
  const items = steps[step]?.items ?? [];
  useEffect(() => {
    if (Number(form.values().step ?? 0) !== step) form.change({ step });
  }, [form, step]);

  function goOn(onProgress: (share: number) => void) {
    if (!check(items)) return undefined;
    if (isLast) return send(onProgress).then((answer) => page.close(answer ?? true));
    showStep(step + 1);
    return undefined;
  }

  return (
    <TaskForm
      steps={steps.map(({ title }) => text(title))}
      step={step}
      submitLabel={isLast ? submitLabel : pickLocalized('Suivant', 'Next')}
      explain={explain}
      onSubmit={(_fields, onProgress) => goOn(onProgress)}
    >
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </TaskForm>
  );
}
