import type { Explain } from '../../errors/refusal';
import { pushView } from '../../navigation/page_stack';
import { SavingFrame } from './saving_frame';

interface Confirmation {
  title: string;
  /** Whom or what it is about, where several stand on the page. */
  about?: string;
  text?: string;
  /** What follows from it, where the question can't say it all. */
  note?: string;
  confirmLabel: string;
  /** What it says instead of "Cancel". */
  cancelLabel?: string;
  /** For what can't be undone. */
  danger?: boolean;
  /** For a question about privacy: both answers have the same size. */
  hasEvenAnswers?: boolean;
  /** What is confirmed. The dialog stays until it is done, and tells what went wrong. */
  act?: () => Promise<unknown>;
  explain?: Explain;
}

/** Whether the person really wants it; with `act`, whether it was done. */
export const confirmAction = async ({
  about,
  text,
  note,
  confirmLabel,
  act,
  ...dialog
}: Confirmation): Promise<boolean> =>
  (await pushView<true>(
    <SavingFrame
      {...dialog}
      saveLabel={confirmLabel}
      save={async () => {
        await act?.();
        return true;
      }}
    >
      {about && (
        <p>
          <strong>{about}</strong>
        </p>
      )}
      {text && <p>{text}</p>}
      {note && <p>{note}</p>}
    </SavingFrame>,
    'dialog',
  )) === true;
