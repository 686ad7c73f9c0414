import type { ReactNode } from 'react';
import { usePickLocalized } from '../../text/language';
import type { Search } from '../fields/use_search';
import { AsyncContent } from '../pages/async_content';

interface SearchResultsProps<Found> {
  of: Search<Found>;
  /** What stands there when nothing was found. */
  empty?: ReactNode;
  /** What stands there until enough has been typed. */
  intro?: ReactNode;
  children: (found: Found) => ReactNode;
}

/** What a search has found, below the `SearchField` and the filters of the page; a failure never passes for nothing. */
export function SearchResults<Found>({ of: search, empty, intro, children }: SearchResultsProps<Found>) {
  const pickLocalized = usePickLocalized();
  if (!search.isOpen) return intro;
  return (
    <AsyncContent
      of={search.results}
      isEmpty={search.isEmpty}
      empty={empty ?? pickLocalized('Aucun résultat.', 'No results.')}
    >
      {children}
    </AsyncContent>
  );
}
