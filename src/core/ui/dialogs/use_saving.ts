import { useState } from 'react';
import { StepsDone } from '../../backend/steps_done';
import { usePage } from '../../navigation/page_context';
import { showErrorSnack } from '../../navigation/snack';
import { useWork } from '../pages/use_work';

/**
 * Sends what was entered. What needs several requests runs each through `steps.once`, so that another try goes on
 * where this one failed. What has to be read again afterwards is told here too, not by whoever opened the view: she
 * may have left it by then.
 */
export type Save<Answer = unknown> = (
  steps: StepsDone,
  /** Shows how much of a file has been sent. */
  onProgress: (share: number) => void,
) => Promise<Answer>;

/**
 * For a page, dialog or sheet that sends something. It closes with the answer, or with true where there is none, once
 * that has succeeded; after a failure everything still stands there. While it runs, nobody gets out by going back.
 */
export function useSaving() {
  const page = usePage();
  const [steps] = useState(() => new StepsDone());
  const { isBusy: busy, failure, progress, run } = useWork();

  const save = (work: Save) =>
    run(async (onProgress) => {
      let hasGone = false;
      const stopListening = page.onClose(() => {
        hasGone = true;
      });
      try {
        page.close((await work(steps, onProgress)) ?? true);
      } catch (reason) {
        // Something else has taken her away, and nothing there would say that it wasn't saved.
        if (hasGone && steps.isOwners()) showErrorSnack(reason);
        throw reason;
      } finally {
        stopListening();
      }
    });

  return { busy, failure, progress, run: save };
}
