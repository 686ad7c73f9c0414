import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import type { PharmacyOffersRow } from '../../../../contract/pharmacy/my_prescriptions';
import { ZonePicker } from '../../../core/geo/zone_picker';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { FailurePanel } from '../../../core/ui/pages/failure_panel';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { OfferCard } from './offer_card';
import { pharmacyOffersProvider } from './pharmacy_offers';
import { PharmacyOrderSheet } from './pharmacy_order_sheet';

interface PharmacyOffersPageProps {
  prescriptionId: string;
  /** Whose prescription it is, when it isn't the reader's own. */
  patientName?: string;
  /** What speaks against a medicine, to be read before it is ordered. */
  warnings: ReactNode;
}

const zoneLabels: readonly Wording[] = ['Province', ['Ville / territoire', 'City / territory'], 'Commune'];

/** Which pharmacies have the medicines of a prescription, and at what price; she can order them there. */
export function PharmacyOffersPage({ prescriptionId, patientName, warnings }: PharmacyOffersPageProps) {
  const pickLocalized = usePickLocalized();
  /** Undefined until she has chosen something herself. */
  const [chosen, setChosen] = useState<string | null>();
  const offers = useQuery(pharmacyOffersProvider(prescriptionId, chosen ?? null));
  const { data: current, error, isFetching, refetch } = offers;
  const [shown, setShown] = useState<PharmacyOffersRow>();
  if (current && current !== shown) setShown(current);
  /** Where it was searched at first: where the patient lives. */
  const [home, setHome] = useState<string | null>(null);
  if (chosen === undefined && current?.zone && home == null) setHome(current.zone);
  const searchZone = chosen ?? home;
  const isNone = current !== undefined && !current.offers?.length && current.remaining?.length !== 0;

  return (
    <SimplePage
      title={pickLocalized('Trouver mes médicaments', 'Find my medicines')}
      subtitle={patientName}
      onRefresh={refetch}
    >
      <SectionTitle title={pickLocalized('Zone de recherche', 'Search area')} />
      <ZonePicker key={home} code={searchZone} onChange={setChosen} labels={zoneLabels} />
      {isFetching && <ProgressLine label={pickLocalized('Recherche en cours…', 'Searching…')} />}
      {error && <FailurePanel failure={error} busy={isFetching} onRetry={refetch} />}
      {shown && <Medicines offers={shown} />}
      {isNone && !isFetching && (
        <EmptyNote
          hint={pickLocalized(
            "Vous pouvez aussi montrer le QR de l'ordonnance dans une autre pharmacie.",
            'You can also show the QR of the prescription at another pharmacy.',
          )}
        >
          {pickLocalized(
            "Aucune pharmacie de cette zone n'a ces médicaments dans son catalogue. Élargissez la zone (ville ou province).",
            'No pharmacy in this area has these medicines in its catalogue. Widen the area (city or province).',
          )}
        </EmptyNote>
      )}
      {shown?.offers?.map((offer) => (
        <OfferCard
          key={offer.org_id}
          offer={offer}
          // What was found elsewhere can't be ordered for the zone that she has chosen since.
          onOrder={
            current &&
            (() =>
              pushView(
                <PharmacyOrderSheet {...{ prescriptionId, patientName, offer, searchZone, warnings }} />,
                'sheet',
              ))
          }
        />
      ))}
    </SimplePage>
  );
}

function Medicines({ offers: { bought, remaining } }: { offers: PharmacyOffersRow }) {
  const pickLocalized = usePickLocalized();
  const namesOf = (medicines: { name: string }[] | null) =>
    (medicines ?? []).map(({ name }) => name).join(', ');
  return (
    <>
      {bought && bought.length > 0 && (
        <ListRow
          leading={<IcRoundCheckCircle />}
          tone="green"
          title={pickLocalized('Déjà acheté', 'Already bought')}
          subtitle={namesOf(bought)}
        />
      )}
      {remaining && remaining.length > 0 && (
        <p>
          <strong>{pickLocalized('À acheter : ', 'To buy: ')}</strong>
          {namesOf(remaining)}
        </p>
      )}
    </>
  );
}
