/** After this time whoever does the work counts as asleep: phones put tabs to sleep that nobody sees. */
const longestWait = 60_000;

async function whenAlone<Result>(
  name: string,
  work: (replaced: AbortSignal) => Promise<Result>,
  options: LockOptions,
): Promise<Result> {
  const replaced = new AbortController();
  let hasBegun = false;
  try {
    return await navigator.locks.request(name, options, () => {
      hasBegun = true;
      return work(replaced.signal);
    });
  } catch (failure) {
    replaced.abort(failure);
    if (hasBegun) throw failure;
    return whenAlone(name, work, { steal: true });
  }
}

/**
 * Makes the work something that only one tab does at a time. Whoever asks for it while this tab is at it gets the
 * same result; other tabs wait for their turn. The signal tells a tab that has slept that another one has taken its
 * place, so that it does nothing more.
 */
export function oneAtATime<Result>(
  name: string,
  work: (replaced: AbortSignal) => Promise<Result>,
): () => Promise<Result> {
  let running: Promise<Result> | null = null;
  return () => {
    running ??= whenAlone(name, work, { signal: AbortSignal.timeout(longestWait) }).finally(() => {
      running = null;
    });
    return running;
  };
}
