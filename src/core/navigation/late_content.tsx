import { createContext, type ReactNode, Suspense, use, useReducer } from 'react';

const ShowNow = createContext(() => {});

/**
 * Shows that something is on its way until its files are there. React leaves such a view in place for 300 ms, also where
 * they have come after 20; with a change of our own it shows them at once.
 */
export function LateContent({ loading, children }: { loading: ReactNode; children: ReactNode }) {
  const [, showNow] = useReducer((times: number) => times + 1, 0);
  return (
    <ShowNow value={showNow}>
      <Suspense fallback={loading}>{children}</Suspense>
    </ShowNow>
  );
}

/** Answers with a file that `loadOnce` loads, and has it shown as soon as it is there. */
export function useFile<File>(load: () => Promise<File>): File {
  const showNow = use(ShowNow);
  const file = load();
  // What is there has its value beside it.
  if (!('value' in file)) file.then(showNow, () => {});
  return use(file);
}
