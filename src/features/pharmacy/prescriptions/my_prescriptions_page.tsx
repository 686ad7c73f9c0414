import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useOnboardingState } from '../../../core/account/onboarding';
import { useHasGrownUp, useRepresentedNames } from '../../../core/account/represented_names';
import { shownSince } from '../../../core/offline/shown_since';
import { UnreadAllergies } from '../../../core/patient/unread_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { prescriptionActivity } from '../offers/purchases';
import { type MyPrescriptionEntry, myPrescriptionsProvider, prescriptionStage } from './my_prescriptions';
import { PrescriptionCard } from './prescription_card';
import { type StageFilter, stageFilters } from './prescription_words';

/** What was prescribed to the signed-in person and those whom she represents, with the codes that pharmacies read. */
export function MyPrescriptionsPage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const prescriptions = useQuery(myPrescriptionsProvider);
  const { data, isFetching, refetch } = prescriptions;
  const copiedAt = shownSince(prescriptions);
  const shown =
    data && copiedAt
      ? { ...prescriptions, error: null, data: { ...data, offlineSavedAt: copiedAt } }
      : prescriptions;
  return (
    <SimplePage
      title={pickLocalized('Mes ordonnances', 'My prescriptions')}
      onRefresh={() => Promise.all([refetch(), holders.invalidateQueries(prescriptionActivity)])}
    >
      <AsyncContent
        of={shown}
        isEmpty={({ entries, offlineSavedAt }) => entries.length === 0 && offlineSavedAt === null}
        empty={pickLocalized('Aucune ordonnance signée.', 'No signed prescription.')}
        emptyHint={pickLocalized(
          "Vos ordonnances apparaissent ici dès qu'un médecin les signe.",
          'Your prescriptions appear here once a doctor has signed them.',
        )}
      >
        {({ entries, offlineSavedAt, isTracked, areAllergiesKnown }) => (
          <>
            <OfflineCopyBanner savedAt={offlineSavedAt} busy={isFetching} onRetry={refetch} />
            {offlineSavedAt && (
              <p>
                {pickLocalized(
                  "Le QR reste présentable : la pharmacie vérifiera en ligne que l'ordonnance est toujours valable.",
                  'The QR can still be shown: the pharmacy will check online that the prescription is still valid.',
                )}
              </p>
            )}
            {!isTracked && !offlineSavedAt && (
              <ListRow
                title={pickLocalized(
                  "Vos achats et traitements n'ont pas pu être chargés.",
                  'Your purchases and treatments could not be loaded.',
                )}
                action={
                  <TextButton
                    label={pickLocalized('Réessayer', 'Try again')}
                    busy={isFetching}
                    onPress={refetch}
                  />
                }
              />
            )}
            {!areAllergiesKnown && entries.length > 0 && <UnreadAllergies of={prescriptions} />}
            <Entries entries={entries} />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function Entries({ entries }: { entries: MyPrescriptionEntry[] }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [filter, setFilter] = useState<StageFilter>('all');
  const ownId = useOnboardingState()?.patientId ?? null;
  const isOthers = ({ patientId }: MyPrescriptionEntry) => patientId != null && patientId !== ownId;
  const isOfFamily = entries.some(isOthers);
  const names = useRepresentedNames(isOfFamily);
  const hasGrownUp = useHasGrownUp(isOfFamily);
  /** A mother must never take her child's medicines for her own. */
  const nameOf = (entry: MyPrescriptionEntry): string | undefined =>
    isOthers(entry)
      ? (names.get(entry.patientId ?? '') ??
        pickLocalized('Une personne que vous représentez', 'Somebody you represent'))
      : undefined;
  const shown = entries.filter(
    (entry) => !hasGrownUp(entry.patientId) && (filter === 'all' || prescriptionStage(entry) === filter),
  );
  return (
    <>
      <ChoiceChips
        label={pickLocalized('Afficher', 'Show')}
        isLabelHidden
        inOneLine
        options={Object.entries(stageFilters).map(([value, wording]) => ({
          value: value as StageFilter,
          label: text(wording),
        }))}
        value={filter}
        onChange={setFilter}
      />
      <CardColumns>
        {shown.map((entry) => (
          <PrescriptionCard key={entry.version.id} entry={entry} patientName={nameOf(entry)} />
        ))}
      </CardColumns>
    </>
  );
}
