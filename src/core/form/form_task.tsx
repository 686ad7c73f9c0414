import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import type { Explain } from '../errors/refusal';
import { usePage } from '../navigation/page_context';
import { Spinner } from '../ui/pages/spinner';
import { TaskForm } from '../ui/pages/task_form';
import { type AnswersTo, readAnswers } from './answers';
import { FormMapProvider } from './form_field';
import type { Questions } from './form_item';
import { FormItems } from './form_items';
import { type KeptAnswers, WithKeptAnswers } from './kept_answers';
import { LostPhoto } from './lost_photo';
import { photosIn } from './taken_photos';
import { type Asking, keptNameOf, useQuestions } from './use_questions';
import { WrittenEarlier } from './written_earlier';

interface FormTaskProps<Table extends Questions> extends Asking<Table> {
  submitLabel: string;
  /** What else can be done with the answers, such as keeping a draft; `save` hears of it by `isOther`. */
  otherLabel?: string;
  explain?: Explain;
  /** Asks about answers that can be, but hardly are; false leaves her to her form. */
  isSure?: (answers: AnswersTo<Table>, typedAt: unknown) => Promise<boolean>;
  /** What follows, in place of closing the page. */
  onSaved?: (answer: unknown) => unknown;
  /** Stands above the questions, and may read what is answered. */
  children?: ReactNode;
}

/** Asks on a page what a table says, and closes the page once that has been saved. */
export const FormTask = <Table extends Questions>(props: FormTaskProps<Table>) => (
  <WithKeptAnswers of={keptNameOf(props)} ofNow={props.ofNow} waiting={<Spinner />}>
    {(answers) => <Task {...props} {...answers} />}
  </WithKeptAnswers>
);

function Task<Table extends Questions>({
  kept,
  goOnWith,
  children,
  ...props
}: FormTaskProps<Table> & KeptAnswers) {
  const page = usePage();
  const { form, isReady, check, send } = useQuestions(props, kept);
  return (
    <TaskForm
      submitLabel={props.submitLabel}
      otherLabel={props.otherLabel}
      explain={props.explain}
      disabled={!useStore(form.state, isReady)}
      onSubmit={async (_fields, onProgress, isOther) => {
        if (!check()) return;
        const { questions, isSure, onSaved = (answer) => page.close(answer ?? true) } = props;
        if (isSure && !(await isSure(readAnswers(questions, form.values()), form.values().typedAt))) return;
        await onSaved(await send(onProgress, isOther));
      }}
    >
      <FormMapProvider form={form}>
        {children}
        <WrittenEarlier onChoose={goOnWith} />
        <LostPhoto photosIn={(values) => photosIn(props.questions, values)} />
        <FormItems items={props.questions} />
      </FormMapProvider>
    </TaskForm>
  );
}
