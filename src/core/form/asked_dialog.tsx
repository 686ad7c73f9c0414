import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { usePickLocalized } from '../text/language';
import { confirmAction } from '../ui/dialogs/confirm_action';
import { SavingFrame, type SavingFrameProps } from '../ui/dialogs/saving_frame';
import { FormMapProvider } from './form_field';
import type { Questions } from './form_item';
import { FormItems } from './form_items';
import { type KeptAnswers, WithKeptAnswers } from './kept_answers';
import { type Asking, keptNameOf, useQuestions } from './use_questions';
import { WrittenEarlier } from './written_earlier';

export interface FormDialogProps<Table extends Questions>
  extends Asking<Table>,
    Pick<SavingFrameProps, 'title' | 'saveLabel' | 'cancelLabel' | 'danger' | 'explain'> {
  /** Stands above the questions. */
  children?: ReactNode;
}

/** What `FormDialog` shows once its file is there. */
export const AskedDialog = <Table extends Questions>(props: FormDialogProps<Table>) => (
  <WithKeptAnswers of={keptNameOf(props)} ofNow={props.ofNow}>
    {(answers) => <Dialog {...props} {...answers} />}
  </WithKeptAnswers>
);

function Dialog<Table extends Questions>({
  kept,
  goOnWith,
  children,
  ...props
}: FormDialogProps<Table> & KeptAnswers) {
  const { title, saveLabel, cancelLabel, danger, explain, questions, subject, stays } = props;
  const pickLocalized = usePickLocalized();
  const { form, forget, isReady, check, send } = useQuestions(props, kept);

  /** What took long to write isn't thrown away by one tap. */
  const giveUp = async () => {
    const isAsked = stays && form.isUnsaved();
    const isSure =
      !isAsked ||
      (await confirmAction({
        title: pickLocalized('Effacer ce que vous avez écrit ?', 'Erase what you have written?'),
        text: pickLocalized(
          "Tout n'est pas encore enregistré. Si vous le gardez, cela vous attend ici, sur ce téléphone.",
          'Not everything has been saved yet. If you keep it, it waits for you here, on this phone.',
        ),
        confirmLabel: pickLocalized('Effacer', 'Erase'),
        cancelLabel: pickLocalized('Garder', 'Keep'),
        danger: true,
      }));
    if (isSure) forget();
  };
  return (
    <SavingFrame
      {...{ title, saveLabel, cancelLabel, danger, explain }}
      disabled={!useStore(form.state, isReady)}
      onCancel={giveUp}
      check={check}
      save={(_steps, onProgress) => send(onProgress)}
    >
      {subject && <p>{subject}</p>}
      {children}
      <FormMapProvider form={form}>
        <WrittenEarlier onChoose={goOnWith} />
        <FormItems items={questions} />
      </FormMapProvider>
    </SavingFrame>
  );
}
