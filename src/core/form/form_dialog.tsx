import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import type { JsonMap } from '../backend/json_map';
import { SavingFrame, type SavingFrameProps } from '../ui/dialogs/saving_frame';
import { FormMapProvider } from './form_field';
import type { Questions } from './form_item';
import { FormItems } from './form_items';
import { type Asking, useKeptOf, useQuestions } from './use_questions';

interface FormDialogProps<Table extends Questions>
  extends Asking<Table>,
    Pick<SavingFrameProps, 'title' | 'saveLabel' | 'danger' | 'explain'> {
  /** Stands above the questions. */
  children?: ReactNode;
}

/** Asks in a dialog or sheet what a table says, and closes once that has been saved. */
export function FormDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const kept = useKeptOf(props);
  return kept && <Dialog {...props} kept={kept} />;
}

function Dialog<Table extends Questions>({
  kept,
  children,
  ...props
}: FormDialogProps<Table> & { kept: JsonMap }) {
  const { title, saveLabel, danger, explain, questions } = props;
  const { form, forget, isReady, check, send } = useQuestions(props, kept);
  return (
    <SavingFrame
      {...{ title, saveLabel, danger, explain }}
      disabled={!useStore(form.state, isReady)}
      onCancel={forget}
      check={check}
      save={(_steps, onProgress) => send(onProgress)}
    >
      {children}
      <FormMapProvider form={form}>
        <FormItems items={questions} />
      </FormMapProvider>
    </SavingFrame>
  );
}
