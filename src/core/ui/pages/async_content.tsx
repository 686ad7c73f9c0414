import { type ReactNode, useState } from 'react';
import { toAppError } from '../../errors/app_error';
import { usePickLocalized } from '../../text/language';
import { TextButton } from '../buttons/text_button';
import styles from './async_content.module.css';
import { EmptyNote } from './empty_note';
import { FailurePanel } from './failure_panel';
import { Spinner } from './spinner';

interface AsyncContentProps<Data> {
  /** What is being read, where several things stand in one card and one of them can fail. */
  name?: string;
  /** What it says of every failure, instead of the reason. */
  failure?: string;
  /** What `useQuery` has returned. */
  of: { data: Data | undefined; error: unknown; isFetching: boolean; refetch: () => unknown };
  isEmpty?: (data: Data) => boolean;
  /** What stands there when there is nothing to show. */
  empty?: ReactNode;
  /** How it fills, below those words. */
  emptyHint?: ReactNode;
  /** The button with the first step, where there is one. */
  emptyAction?: ReactNode;
  children: (data: Data) => ReactNode;
}

/** Loading, failure, emptiness or the content itself: whichever is true of what is being read. */
export function AsyncContent<Data>({
  name,
  failure: words,
  of: query,
  isEmpty,
  empty,
  emptyHint,
  emptyAction,
  children,
}: AsyncContentProps<Data>) {
  const { data, error, isFetching, refetch } = query;
  // A new attempt forgets the failure; it stays on the screen until the attempt has ended.
  const [failure, setFailure] = useState<unknown>(null);
  const shown = error ?? (isFetching ? failure : null);
  if (shown !== failure) setFailure(shown);

  // What somebody may no longer see doesn't stay on her screen either.
  const isRefused = shown !== null && toAppError(shown).kind === 'forbidden';
  if (data !== undefined && !isRefused) {
    return (
      <>
        {shown !== null && <StaleNotice busy={isFetching} onRetry={refetch} />}
        {isEmpty?.(data) ? (
          <EmptyNote hint={emptyHint} action={emptyAction}>
            {empty}
          </EmptyNote>
        ) : (
          children(data)
        )}
      </>
    );
  }
  if (shown !== null) {
    return <FailurePanel name={name} words={words} failure={shown} busy={isFetching} onRetry={refetch} />;
  }
  return <Loading />;
}

function StaleNotice({ busy, onRetry }: { busy: boolean; onRetry: () => void }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.stale} role="status">
      <p>
        {pickLocalized(
          "Ces informations n'ont pas pu être actualisées.",
          'This information could not be refreshed.',
        )}
      </p>
      <TextButton label={pickLocalized('Réessayer', 'Try again')} busy={busy} onPress={onRetry} />
    </div>
  );
}

function Loading() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.loading}>
      <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
    </div>
  );
}
