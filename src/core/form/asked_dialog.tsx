import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { usePickLocalized } from '../text/language';
import { confirmAction } from '../ui/dialogs/confirm_action';
import { SavingFrame, type SavingFrameProps } from '../ui/dialogs/saving_frame';
import { FormMapProvider } from './form_field';
import type { Questions } from './form_item';
import { FormItems } from './form_items';
import { type Asking, type Opened, useKeptOf, useQuestions } from './use_questions';

export interface FormDialogProps<Table extends Questions>
  extends Asking<Table>,
    Pick<SavingFrameProps, 'title' | 'saveLabel' | 'cancelLabel' | 'danger' | 'explain'> {
  /** Stands above the questions. */
  children?: ReactNode;
}

/** What `FormDialog` shows once its file is there. */
export function AskedDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const opened = useKeptOf(props);
  return opened && <Dialog key={JSON.stringify(opened.kept)} {...props} {...opened} />;
}

function Dialog<Table extends Questions>({
  kept,
  goOnWith,
  children,
  ...props
}: FormDialogProps<Table> & Opened) {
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
        {props.ofNow && <props.ofNow.Earlier onChoose={goOnWith} />}
        <FormItems items={questions} />
      </FormMapProvider>
    </SavingFrame>
  );
}
