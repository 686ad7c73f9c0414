import { useState } from 'react';
import { refusalText } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { showBackendErrorSnack } from '../../../core/ui/dialogs/backend_error_snack';
import { useWork } from '../../../core/ui/pages/use_work';

type Action = 'save' | 'propose' | 'sign';

/** Runs what the buttons of a report start, one at a time. */
export function useReportAction(readAgain: () => Promise<unknown>) {
  const page = usePage();
  const { isBusy, failure, run } = useWork();
  const [action, setAction] = useState<Action | null>(null);

  const runReportAction = (name: Action, done: string, work: () => Promise<void>) => {
    setAction(name);
    return run(async () => {
      let hasGone = false;
      const stopListening = page.onClose(() => {
        hasGone = true;
      });
      try {
        await work();
        // A proposal that nobody sees any more is lost.
        if (!hasGone || name !== 'propose') showMessageSnack(done);
      } catch (reason) {
        const isSignedElsewhere = refusalText(reason).includes('REPORT_SIGNED');
        if (hasGone || isSignedElsewhere) showBackendErrorSnack(reason);
        if (!isSignedElsewhere) throw reason;
        await readAgain();
      } finally {
        stopListening();
      }
    });
  };

  return {
    act: runReportAction,
    isBusy,
    failure,
    /** For the button of an action. */
    stateOf: (name: Action) => ({ busy: isBusy && action === name, disabled: isBusy && action !== name }),
  };
}
