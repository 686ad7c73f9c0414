import { useState } from 'react';
import type { DirectoryKind } from '../../../../contract/connect/conversations';
import { accountKindBadge, accountKindLabel } from '../../../core/account/account_kinds';
import { usePickLocalized } from '../../../core/text/language';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { SearchField } from '../../../core/ui/fields/search_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { useCallAvailability } from '../availability/call_availability';
import { DirectoryResultCard, isPerson } from './directory_result_card';
import { directoryProvider } from './start_conversation';

const kinds: readonly DirectoryKind[] = [
  'DOCTOR',
  'NURSE',
  'HOSPITAL',
  'AMBULANCE',
  'LABORATORY',
  'PHARMACY',
  'INSURANCE',
];

/** Professionals and organisations, to write to somebody whom one doesn't know yet. */
export function DirectorySearchPanel() {
  const pickLocalized = usePickLocalized();
  const [kind, setKind] = useState<DirectoryKind | 'ALL'>('ALL');
  const search = useSearch({
    searchFor: (text) => directoryProvider(text, kind === 'ALL' ? null : kind),
    pause: 400,
  });
  const people = search.results.data?.filter(isPerson).map(({ target_id }) => target_id) ?? [];
  const availability = useCallAvailability(people);
  return (
    <>
      <SearchField
        label={pickLocalized(
          "Nom, n° d'ordre ou spécialité (ex. pédiatre)",
          'Name, licence number or specialty (e.g. paediatrician)',
        )}
        isLabelShown
        {...search.field}
      />
      <ChoiceChips
        label={pickLocalized('Qui chercher', 'Whom to look for')}
        isLabelHidden
        inOneLine
        options={[
          { value: 'ALL', label: pickLocalized('Toutes', 'All') },
          ...kinds.map((value) => ({
            value,
            label: accountKindLabel(pickLocalized, value),
            ...accountKindBadge(value),
          })),
        ]}
        value={kind}
        onChange={setKind}
        onAgain={() => setKind('ALL')}
      />
      <SearchResults
        of={search}
        empty={pickLocalized('Aucun professionnel trouvé.', 'No professional found.')}
      >
        {(found) => (
          <RowColumns>
            {found.map((entry) => (
              <DirectoryResultCard
                key={`${entry.kind} ${entry.target_id}`}
                entry={entry}
                isAvailable={isPerson(entry) ? availability[entry.target_id] : undefined}
              />
            ))}
          </RowColumns>
        )}
      </SearchResults>
    </>
  );
}
