import { useRef, useState } from 'react';
import { useBackGuard } from '../../navigation/page_context';

/** Shows how much of a file has been sent, from 0 to 1. */
type OnProgress = (share: number) => void;

interface Work {
  isBusy: boolean;
  /** Why the last piece of work has failed; null while there is nothing to tell. */
  failure: unknown;
  /** For `UploadProgress`. */
  progress: number | null;
  run: (work: (onProgress: OnProgress) => unknown) => Promise<void>;
}

/** Runs what a button starts, one piece at a time. Nobody leaves the page by going back before it has ended. */
export function useWork(): Work {
  const isRunning = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<unknown>(null);
  const [progress, setProgress] = useState<number | null>(null);
  useBackGuard(() => isBusy, true);

  async function run(work: (onProgress: OnProgress) => unknown) {
    if (isRunning.current) return;
    isRunning.current = true;
    setFailure(null);
    setProgress(null);
    try {
      const result = work(setProgress);
      setBusy(result instanceof Promise);
      await result;
    } catch (reason) {
      setFailure(reason);
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }

  return { isBusy, failure, progress: isBusy ? progress : null, run };
}
