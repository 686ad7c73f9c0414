import { useRef, useState } from 'react';
import { useBackGuard } from '../../navigation/page_context';

interface Work {
  isBusy: boolean;
  /** Why the last piece of work has failed; null while there is nothing to tell. */
  failure: unknown;
  run: (work: () => unknown) => Promise<void>;
}

/** Runs what a button starts, one piece at a time. Nobody leaves the page by going back before it has ended. */
export function useWork(): Work {
  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<unknown>(null);
  useBackGuard(() => isBusy);

  async function run(work: () => unknown) {
    if (isRunning.current) return;
    isRunning.current = true;
    setFailure(null);
    try {
      const result = work();
      setBusy(result instanceof Promise);
      await result;
    } catch (reason) {
      setFailure(reason);
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }

  return { isBusy, failure, run };
}
