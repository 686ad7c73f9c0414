import { frenchText, useWording, type Wording } from '../text/wording';
import { SimplePage } from '../ui/pages/simple_page';
import { TaskForm, type TaskSurroundings } from '../ui/pages/task_form';
import { ConfidentialNote } from './confidential_note';
import { FormMapProvider } from './form_field';
import type { FormItem } from './form_item';
import { FormItems } from './form_items';
import type { FormMap } from './form_map';
export interface FormStep {
  title: Wording;
  items: readonly FormItem[];
}

interface StepPageProps {
  title: string;
  /** What the page around the wizard says and offers. */
  around: TaskSurroundings;
  form: FormMap;
  steps: readonly FormStep[];
  /** Counted from 0. */
  current: number;
  /** Why the person can't go on. */
  refusal: string | null;
  nextLabel: string;
  onNext: () => unknown;
}

/** A section that is named like its step would say the same twice. */
const withoutOwnTitle = ({ title, items }: FormStep): readonly FormItem[] =>
  items.flatMap((item) => {
    const isStep = item.kind === 'section' && frenchText(item.title) === frenchText(title);
    return isStep && !item.part && !item.when ? item.items : [item];
  });

/** One step of an application, in the frame that all tasks share. */
export function StepPage(props: StepPageProps) {
  const { above, below, ...bar } = props.around;
  const { title, form, steps, current, refusal, nextLabel, onNext } = props;
  const text = useWording();
  const step = steps[current];
  return (
    <SimplePage {...(current === 0 && bar)} title={title}>
      <TaskForm
        steps={steps.map((each) => text(each.title))}
        step={current}
        refusal={refusal}
        submitLabel={nextLabel}
        onSubmit={onNext}
      >
        {current === 0 && above}
        <FormMapProvider form={form}>
          <FormItems items={step ? withoutOwnTitle(step) : []} />
        </FormMapProvider>
      </TaskForm>
      <ConfidentialNote />
      {below}
    </SimplePage>
  );
}
