import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { toAppError } from '../../errors/app_error';
import { useLanguage, usePickLocalized } from '../../text/language';
import { TextButton } from '../buttons/text_button';
import styles from './more_rows.module.css';

/**
 * The end of a list that is read page by page. The next page comes by itself when the end is near, and by the button;
 * one that failed comes by the button only.
 */
export function MoreRows({ of: list }: { of: UseInfiniteQueryResult }) {
  const { hasNextPage, isFetching, isFetchingNextPage, isFetchNextPageError, error, fetchNextPage } = list;
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const end = useRef<HTMLDivElement>(null);
  const comesByItself = hasNextPage && !isFetching && error === null;
  useEffect(() => {
    if (!comesByItself || !end.current) return;
    const nearEnd = new IntersectionObserver(([seen]) => seen?.isIntersecting && fetchNextPage(), {
      root: end.current.closest('main'),
      rootMargin: '500px',
    });
    nearEnd.observe(end.current);
    return () => nearEnd.disconnect();
  }, [comesByItself, fetchNextPage]);

  if (!hasNextPage) return null;
  return (
    <div ref={end} className={styles.end}>
      {isFetchNextPageError && <p role="alert">{toAppError(error).messageIn(language)}</p>}
      <TextButton
        label={
          isFetchNextPageError
            ? pickLocalized('Réessayer', 'Try again')
            : pickLocalized('Afficher plus', 'Show more')
        }
        busy={isFetchingNextPage}
        onPress={fetchNextPage}
      />
    </div>
  );
}
