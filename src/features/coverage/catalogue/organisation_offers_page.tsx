import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { insuranceCatalogProvider } from './insurance_catalog';
import { OfferCard } from './offer_card';
import styles from './offer_card.module.css';

/** Every plan of one insurer or mutual, with what it pays and on which terms. */
export function OrganisationOffersPage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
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
              {organisation.offers?.map((offer) => (
                <OfferCard key={offer.offer_id} organisation={organisation} offer={offer} />
              ))}
              <OwnRecord />
              <p className={styles.secondary}>
                {pickLocalized(
                  "En souscrivant, vous autorisez l'assureur à vérifier vos droits et à traiter vos demandes de prise en charge ; il n'accède pas à votre dossier médical. L'adhésion devient active quand l'assureur confirme la réception de la première prime. Tuvela ne prend aucune commission.",
                  'By subscribing, you allow the insurer to check your entitlements and process your claims; it does not access your medical record. The membership becomes active once the insurer confirms the first premium. Tuvela takes no commission.',
                )}
              </p>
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
