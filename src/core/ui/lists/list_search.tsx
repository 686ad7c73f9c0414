import { foldForSearch } from '../../text/fold_for_search';
import { usePickLocalized } from '../../text/language';
import { SearchField } from '../fields/search_field';

export const isFound = (typed: string, ...texts: (string | null)[]): boolean =>
  foldForSearch(texts.join(' ')).includes(foldForSearch(typed.trim()));

/** One or two are found without. */
const fewest = 3;

interface ListSearchProps {
  label: string;
  /** How many there are, and how many of them are shown. */
  count: number;
  found: number;
  value: string;
  onChange: (typed: string) => void;
}

/** Finds a row in a long list that the phone already has. */
export function ListSearch({ label, count, found, value, onChange }: ListSearchProps) {
  const pickLocalized = usePickLocalized();
  // What is typed stays in sight, also when a colleague has made the list shorter.
  if (count < fewest && value === '') return null;
  return (
    <>
      <SearchField label={label} value={value} onChange={onChange} />
      {found === 0 && <p role="status">{pickLocalized('Aucun résultat.', 'No results.')}</p>}
    </>
  );
}
