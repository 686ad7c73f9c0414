import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { PrimaryButton } from '../buttons/primary_button';
import { TextButton } from '../buttons/text_button';
import { DialogFrame } from './dialog_frame';

interface Confirmation {
  title: string;
  text?: string;
  confirmLabel: string;
  /** What it says instead of "Cancel". */
  cancelLabel?: string;
  /** For what can't be undone. */
  danger?: boolean;
}

/** Whether the person really wants it. */
export const confirmAction = async (confirmation: Confirmation): Promise<boolean> =>
  (await pushView<true>(<ConfirmationDialog {...confirmation} />, 'dialog')) === true;

function ConfirmationDialog({ title, text, confirmLabel, cancelLabel, danger }: Confirmation) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <TextButton
            label={cancelLabel ?? pickLocalized('Annuler', 'Cancel')}
            onPress={() => page.close()}
          />
          <PrimaryButton label={confirmLabel} danger={danger} onPress={() => page.close(true)} />
        </>
      }
    >
      {text && <p>{text}</p>}
    </DialogFrame>
  );
}
