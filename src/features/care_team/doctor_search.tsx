import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineFilterAlt from '~icons/ic/outline-filter-alt';
import IcRoundFilterAlt from '~icons/ic/round-filter-alt';
import type { DirectoryRow, FollowKind } from '../../../contract/care_team';
import { pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { SearchField } from '../../core/ui/fields/search_field';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { useSearch } from '../../core/ui/fields/use_search';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ItemCard } from '../../core/ui/lists/item_card';
import { SearchResults } from '../../core/ui/lists/search_results';
import { aboutDoctor } from './doctor_row';
import styles from './doctor_search.module.css';
import { FollowFiltersPanel, noFilters } from './follow_filters_panel';
import { FollowRequestDialog } from './follow_request_dialog';
import { awaitedOf, myFollowRequestsProvider } from './follow_requests';
import { hasFoundNobody, professionalDirectory } from './professional_directory';

/** The directory of doctors, each of whom can be asked to follow the patient. */
export function DoctorSearch({ kind }: { kind: FollowKind }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [filters, setFilters] = useState(noFilters);
  const [isFiltering, setFiltering] = useState(false);
  const [isByExperience, setByExperience] = useState(false);
  const search = useSearch({
    searchFor: (text) =>
      professionalDirectory(text, {
        ...filters,
        p_sort: isByExperience ? 'experience' : 'name',
        p_lang: language,
      }),
    pause: 350,
    isEmpty: hasFoundNobody,
  });
  const total = search.results.data?.total;
  const { data: requests = [] } = useQuery(myFollowRequestsProvider);
  const awaited = awaitedOf(search.results.data?.doctors ?? [], requests, kind);

  async function requestDoctorFollow(doctor: DirectoryRow) {
    const isSent = await pushView<true>(<FollowRequestDialog doctor={doctor} kind={kind} />, 'dialog');
    if (!isSent) return;
    showMessageSnack(
      pickLocalized(
        'Demande envoyée : le médecin vous répondra.',
        'Request sent: the doctor will answer you.',
      ),
    );
  }

  return (
    <>
      <SearchField
        {...search.field}
        isLabelShown
        label={pickLocalized(
          'Nom, spécialité, sous-spécialité (ex. Glaucome), établissement, identifiant Tuvela',
          'Name, specialty, sub-specialty (e.g. Glaucoma), facility, Tuvela ID',
        )}
      />
      <div className={styles.filters}>
        <TextButton
          label={pickLocalized('Filtres', 'Filters')}
          icon={isFiltering ? <IcRoundFilterAlt /> : <IcOutlineFilterAlt />}
          expanded={isFiltering}
          onPress={() => setFiltering(!isFiltering)}
        />
      </div>
      {isFiltering && (
        <FollowFiltersPanel
          filters={filters}
          onChange={setFilters}
          onClear={() => {
            setFilters(noFilters);
            setFiltering(false);
          }}
        />
      )}
      <div className={styles.line}>
        <p role="status">
          {total !== undefined && pickLocalized(`${total} médecin(s)`, `${total} doctor(s)`)}
        </p>
        <SwitchRow
          label={pickLocalized("Plus expérimentés d'abord", 'Most experienced first')}
          description={
            isByExperience &&
            pickLocalized(
              "Tri selon les années d'exercice déclarées uniquement ; les médecins sans date de début viennent en dernier. Ce n'est pas un classement de qualité.",
              'Sorted by declared years of practice only; doctors without a start date come last. This is not a quality ranking.',
            )
          }
          checked={isByExperience}
          onChange={setByExperience}
        />
      </div>
      <SearchResults of={search} empty={pickLocalized('Aucun médecin trouvé.', 'No doctor found.')}>
        {({ doctors }) => (
          <CardColumns inRows>
            {doctors.map((doctor) => (
              <ItemCard key={doctor.user_id} {...aboutDoctor(doctor)}>
                <TonalButton
                  label={
                    awaited.includes(doctor)
                      ? pickLocalized('Demande envoyée', 'Request sent')
                      : pickLocalized('Demander', 'Request')
                  }
                  disabled={awaited.includes(doctor)}
                  onPress={() => requestDoctorFollow(doctor)}
                />
              </ItemCard>
            ))}
          </CardColumns>
        )}
      </SearchResults>
    </>
  );
}
