import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import IcOutlineInventory2 from '~icons/ic/outline-inventory-2';
import IcRoundSearch from '~icons/ic/round-search';
import type { SpecimenRow, SpecimenStatus } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { sharedWork } from '../../../core/state/shared_work';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { ScannedCodeField } from '../../../core/ui/fields/scanned_code_field';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { openSpecimenActions } from './specimen_action_sheet';
import { SpecimenCard } from './specimen_card';
import { specimenBoardProvider, specimenStatusLabel } from './specimens';

const all = 'ALL';
type Filter = SpecimenStatus | typeof all;

const filters: readonly Filter[] = [all, 'COLLECTED', 'RECEIVED', 'RECOLLECT_REQUESTED', 'REJECTED'];

const reception = lazyPage(async () => (await import('./reception_screen')).ReceptionScreen);

/**
 * What lies in a laboratory or is on its way there. A tube is found by its code; the page closes with that of the one
 * whose request is to be opened.
 */
export function SpecimenBoardScreen({ organisationId }: { organisationId: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [code, setCode] = useState('');
  const [filter, setFilter] = useState<Filter>('COLLECTED');
  const board = useQuery({
    ...specimenBoardProvider(organisationId, filter === all ? null : filter),
    ...sharedWork,
    placeholderData: keepPreviousData,
  });
  const { refetch: loadSpecimenBoard } = board;
  const [settled, setSettled] = useState<{ token: string } | null>(null);
  const [isSearching, setSearching] = useState(false);
  const searches = useRef(0);

  const handle = async (specimen: SpecimenRow) => {
    if (await openSpecimenActions(holders, { specimen, organisationId })) page.close(specimen.code);
  };

  async function findSpecimen(typed: string) {
    const token = typed.trim();
    const search = ++searches.current;
    const isLatest = () => search === searches.current;
    setSearching(true);
    try {
      const specimen = await callAppRpc('find_specimen', { p_code: token, p_org: organisationId });
      // Another tube has been scanned since, or she has gone on to something else.
      if (!isLatest() || !isPageOnTop(page)) return;
      setSearching(false);
      if (specimen) await handle(specimen);
      else {
        showMessageSnack(
          pickLocalized(
            'Aucun prélèvement avec ce code dans votre laboratoire.',
            'No specimen with this code in your lab.',
          ),
        );
      }
    } catch (failure) {
      if (isLatest()) showErrorSnack(failure);
    } finally {
      if (isLatest()) {
        setSearching(false);
        setSettled({ token });
      }
    }
  }

  return (
    <SimplePage
      title={pickLocalized('Prélèvements', 'Specimens')}
      icons={
        <IconButton
          label={pickLocalized('Réception', 'Reception')}
          icon={<IcOutlineInventory2 />}
          onPress={async () => {
            const code = await pushView<string>(reception({ organisationId }));
            if (code) page.close(code);
          }}
        />
      }
      onRefresh={loadSpecimenBoard}
      wide
    >
      <ScannedCodeField
        label={pickLocalized('Code du prélèvement (TV…)', 'Specimen code (TV…)')}
        startsFocused
        value={code}
        onChange={setCode}
        onEnter={(typed) => void findSpecimen(typed)}
        settled={settled}
        trailing={
          <>
            {isSearching && <Spinner />}
            <IconButton
              label={pickLocalized('Rechercher', 'Search')}
              icon={<IcRoundSearch />}
              onPress={() => void findSpecimen(code)}
            />
          </>
        }
      />
      <ChoiceChips
        label={pickLocalized('Statut', 'Status')}
        isLabelHidden
        options={filters.map((value) => ({
          value,
          label: value === all ? pickLocalized('Tous', 'All') : specimenStatusLabel(pickLocalized, value),
        }))}
        value={filter}
        onChange={setFilter}
        onAgain={() => void loadSpecimenBoard()}
      />
      <AsyncContent
        of={board}
        isEmpty={(specimens) => specimens.length === 0}
        empty={pickLocalized('Aucun prélèvement.', 'No specimen.')}
        emptyHint={pickLocalized(
          "Ouvrez la demande d'examens du patient pour enregistrer le sien.",
          "Open the patient's test request to register one.",
        )}
      >
        {(specimens) => (
          <CardColumns inRows>
            {specimens.map((specimen) => (
              <SpecimenCard key={specimen.id} specimen={specimen} onPress={() => handle(specimen)} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
