import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { insuranceCatalogProvider } from './insurance_catalog';
import { OfferCard } from './offer_card';
import styles from './offer_card.module.css';
import { whatIsAllowed } from './subscribe_to_offer';

/** Every plan of one insurer or mutual, with what it pays and on which terms. */
export function OrganisationOffersPage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const catalogue = useQuery(insuranceCatalogProvider);
  const organisation = catalogue.data?.find(({ org_id }) => org_id === organisationId);
  return (
    <SimplePage
      title={organisation?.name ?? pickLocalized('Assurances et mutuelles', 'Insurers and mutuals')}
      onRefresh={catalogue.refetch}
    >
      <AsyncContent of={catalogue}>
        {() =>
          organisation ? (
            <>
              <CardColumns>
                {organisation.offers?.map((offer) => (
                  <OfferCard key={offer.offer_id} organisation={organisation} offer={offer} />
                ))}
              </CardColumns>
              <OwnRecord />
              <p className={styles.secondary}>{text(whatIsAllowed)}</p>
            </>
          ) : (
            <EmptyNote>
              {pickLocalized("Cette offre n'est plus disponible.", 'This plan is no longer available.')}
            </EmptyNote>
          )
        }
      </AsyncContent>
    </SimplePage>
  );
}
