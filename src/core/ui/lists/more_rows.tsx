import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { toAppError } from '../../errors/app_error';
import { useLanguage, usePickLocalized } from '../../text/language';
import { TextButton } from '../buttons/text_button';
import styles from './more_rows.module.css';

/** The end of a list that is read page by page; a page that failed comes by the button only. */
export function MoreRows({ of: list }: { of: UseInfiniteQueryResult }) {
  const { hasNextPage, isFetching, isFetchingNextPage, isFetchNextPageError, error, fetchNextPage } = list;
  if (!hasNextPage) return null;
  return (
    <ListEnd
      comesByItself={!isFetching && error == null}
      busy={isFetchingNextPage}
      failure={isFetchNextPageError ? error : null}
      onMore={fetchNextPage}
    />
  );
}

interface ListEndProps {
  comesByItself?: boolean;
  busy?: boolean;
  failure?: unknown;
  onMore: () => unknown;
}

/** What follows comes by itself when the end of the list is near, and by the button. */
export function ListEnd({ comesByItself = true, busy, failure = null, onMore }: ListEndProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!comesByItself || !end.current) return;
    const nearEnd = new IntersectionObserver(([seen]) => seen?.isIntersecting && onMore(), {
      root: end.current.closest('main'),
      rootMargin: '500px',
    });
    nearEnd.observe(end.current);
    return () => nearEnd.disconnect();
  }, [comesByItself, onMore]);

  return (
    <div ref={end} className={styles.end}>
      {failure !== null && <p role="alert">{toAppError(failure).messageIn(language)}</p>}
      <TextButton
        label={
          failure === null
            ? pickLocalized('Afficher plus', 'Show more')
            : pickLocalized('Réessayer', 'Try again')
        }
        busy={busy}
        onPress={onMore}
      />
    </div>
  );
}
