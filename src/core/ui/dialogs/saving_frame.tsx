import { type ReactNode, useId } from 'react';
import { type Explain, failureSentence } from '../../errors/refusal';
import { usePage } from '../../navigation/page_context';
import { usePickLocalized } from '../../text/language';
import { useWording } from '../../text/wording';
import { OutlinedButton } from '../buttons/outlined_button';
import { PrimaryButton } from '../buttons/primary_button';
import { TextButton } from '../buttons/text_button';
import { ErrorBanner } from '../facts/error_banner';
import { UploadProgress } from '../facts/upload_progress';
import { Form } from '../fields/form';
import { DialogFrame } from './dialog_frame';
import { type Save, useSaving } from './use_saving';

export interface SavingFrameProps {
  title: string;
  /** What the button says that saves. */
  saveLabel: string;
  /** The dialog closes with its answer; what it throws is told, and everything stays. */
  save: Save;
  /** Looks at what was entered and marks what is wrong; nothing is sent unless it answers true. */
  check?: () => boolean;
  /** Nothing can be sent yet. */
  disabled?: boolean;
  /** For what can't be undone. */
  danger?: boolean;
  /** What it says instead of "Cancel". */
  cancelLabel?: string;
  /** Says what becomes of what was entered; the dialog closes afterwards. */
  onCancel?: () => unknown;
  /** Both answers have the same size: nobody is led to one of them. */
  hasEvenAnswers?: boolean;
  /** For refusals that have sentences of their own here. */
  explain?: Explain;
  children?: ReactNode;
}

/** What stands in a dialog or sheet that sends something. */
export function SavingFrame({
  title,
  saveLabel,
  save,
  check = () => true,
  disabled,
  danger,
  cancelLabel,
  onCancel,
  hasEvenAnswers,
  explain = failureSentence,
  children,
}: SavingFrameProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const formId = useId();
  const { busy, failure, progress, run } = useSaving();
  const isDialog = page.presentation === 'dialog';
  const CancelButton = hasEvenAnswers ? OutlinedButton : TextButton;

  const submit = () => {
    if (check()) void run(save);
  };

  const saveButton = (
    <PrimaryButton
      type="submit"
      form={formId}
      label={saveLabel}
      busy={busy}
      disabled={disabled}
      danger={danger}
    />
  );
  return (
    <DialogFrame
      title={title}
      hasEvenActions={hasEvenAnswers}
      bottom={
        <>
          <UploadProgress share={progress} />
          {failure !== null && <ErrorBanner message={text(explain(failure))} />}
          {!isDialog && saveButton}
        </>
      }
      actions={
        isDialog && (
          <>
            <CancelButton
              label={cancelLabel ?? pickLocalized('Annuler', 'Cancel')}
              disabled={busy}
              onPress={async () => {
                await onCancel?.();
                page.close();
              }}
            />
            {saveButton}
          </>
        )
      }
    >
      <Form id={formId} leadsOn busy={busy} onSubmit={submit}>
        {children}
      </Form>
    </DialogFrame>
  );
}
