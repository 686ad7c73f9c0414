import type { ReactNode } from 'react';
import { showMessageSnack } from '../../../core/navigation/snack';
import { useWording } from '../../../core/text/wording';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { Spinner } from '../../../core/ui/pages/spinner';
import { explainFacilityChange } from './facility_reads';

interface ActionSheetProps {
  title: string;
  /** Gets what sends a change: the sheet closes once it has been made and tells so, and says otherwise why not. */
  children: (send: (change: () => Promise<unknown>, done: string) => void, busy: boolean) => ReactNode;
}

/** A sheet in which one tap does what it says. */
export function ActionSheet({ title, children }: ActionSheetProps) {
  const text = useWording();
  const { busy, failure, run } = useSaving();
  return (
    <DialogFrame
      title={title}
      bottom={
        <>
          {busy && <Spinner />}
          {failure !== null && <ErrorBanner message={text(explainFacilityChange(failure))} />}
        </>
      }
    >
      {children(
        (change, done) =>
          void run(async () => {
            await change();
            showMessageSnack(done);
          }),
        busy,
      )}
    </DialogFrame>
  );
}
