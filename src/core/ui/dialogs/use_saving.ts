import { useRef, useState } from 'react';
import { StepsDone } from '../../backend/steps_done';
import { useBackGuard, usePage } from '../../navigation/page_context';
import { showErrorSnack } from '../../navigation/snack';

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
  const isRunning = useRef(false);
  const [{ busy, failure }, show] = useState({ busy: false, failure: null as unknown });
  const [progress, setProgress] = useState<number | null>(null);
  useBackGuard(() => isRunning.current);

  async function run(save: Save): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    show({ busy: true, failure: null });
    setProgress(null);
    let hasGone = false;
    const stopListening = page.onClose(() => {
      hasGone = true;
    });
    try {
      page.close((await save(steps, setProgress)) ?? true);
      show({ busy: false, failure: null });
    } catch (failure) {
      show({ busy: false, failure });
      // Something else has taken her away, and nothing there would say that it wasn't saved.
      if (hasGone && steps.isOwners()) showErrorSnack(failure);
    }
    isRunning.current = false;
    stopListening();
  }

  return { busy, failure, progress: busy ? progress : null, run };
}
