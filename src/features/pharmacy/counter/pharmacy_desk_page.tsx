import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineShoppingBag from '~icons/ic/outline-shopping-bag';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import IcRoundArrowBack from '~icons/ic/round-arrow-back';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { CodeOpener, useOpening } from '../../../core/form/opened_by_code';
import { useKeptAnswers } from '../../../core/form/unsaved_answers';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { goBack, pushView } from '../../../core/navigation/page_stack';
import { type PickLocalized, useLanguage, usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { BarButton } from '../../../core/ui/pages/bar_button';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { PageBody } from '../../../core/ui/pages/page_body';
import { StoppedOrganisation } from '../../../core/ui/pages/stopped_organisation';
import { OpenOrders } from '../orders/order_cards';
import { pharmacyOrdersInboxProvider } from '../orders/pharmacy_orders';
import { isLeft, openedPrescriptionProvider } from './opened_prescription';
import { PrescriptionSale } from './prescription_sale';

const shop = lazyPage(async () => (await import('../shop/pharmacy_shop_page')).PharmacyShopPage);
const orders = lazyPage(
  async () => (await import('../orders/pharmacy_orders_inbox_page')).PharmacyOrdersInboxPage,
);

const refusedBecause = vocabulary(
  {
    NOT_FOUND: ["aucune ordonnance n'a ce code", 'no prescription has this code'],
    EXPIRED: ['sa durée de validité est passée', 'it is no longer valid'],
    REVOKED: ["le médecin l'a annulée", 'the doctor has cancelled it'],
  },
  ['', ''],
);

function refusalOf(pickLocalized: PickLocalized, status: string): string {
  const reason = refusedBecause.label(pickLocalized, status);
  const refusal = pickLocalized('Ordonnance non délivrable : ', 'Prescription not dispensable: ') + status;
  return reason ? `${refusal} (${reason})` : refusal;
}

/** Where a pharmacy serves somebody who shows the code of a prescription. */
export function PharmacyDeskPage({ organisationId }: { organisationId: string }) {
  const keptAs = `pharmacy ${organisationId}`;
  const kept = useKeptAnswers(keptAs);
  return kept && <PharmacyDesk {...{ organisationId, kept, keptAs }} />;
}

interface PharmacyDeskProps {
  organisationId: string;
  /** The code with which a prescription was open when the page was lost. */
  kept: JsonMap;
  keptAs: string;
}

function PharmacyDesk({ organisationId, kept, keptAs }: PharmacyDeskProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const codes = useOpening(kept, keptAs);
  const { opening } = codes;
  const { data, error, isFetching } = useQuery({
    ...openedPrescriptionProvider(organisationId, opening),
    enabled: opening.number > 0,
  });
  /** What the patient doesn't take now: one tap too many mustn't sell it as well. */
  const [leftOut, setLeftOut] = useState({ number: 0, items: [] as readonly string[] });
  const openAgain = (items: readonly string[]) => {
    setLeftOut({ number: opening.number + 1, items });
    codes.openAgain(opening.token);
  };

  // Somebody waits for an answer while the pharmacist waits for the next patient.
  const { data: ordered } = useQuery(pharmacyOrdersInboxProvider(organisationId));

  const openShop = () => void pushView(shop({ organisationId }));
  const sold = data?.dispensable === true ? data : null;
  const isSelling = sold?.items?.some(isLeft) === true;
  const refusal = data && data.dispensable !== true ? refusalOf(pickLocalized, data.status) : null;
  const failure = error && !isFetching ? toAppError(error).messageIn(language) : null;
  const problem = refusal ?? failure;
  return (
    <>
      <AppTopBar
        title={pickLocalized('Pharmacie', 'Pharmacy')}
        // Two actions with their words leave no room for the way home on a phone.
        automaticNavigation={false}
        leading={
          <IconButton
            label={pickLocalized('Retour', 'Back')}
            icon={<IcRoundArrowBack />}
            onPress={() => goBack()}
          />
        }
        icons={<BarButton label="Shop" icon={<IcOutlineStorefront />} onPress={openShop} />}
        action={{
          label: pickLocalized('Commandes', 'Orders'),
          icon: <IcOutlineShoppingBag />,
          onPress: () => void pushView(orders({ organisationId })),
        }}
      />
      <PageBody wide>
        <StoppedOrganisation organisationId={organisationId} />
        <CodeOpener
          codes={codes}
          label={pickLocalized("Code de l'ordonnance (QR)", 'Prescription code (QR)')}
          note={pickLocalized(
            'Saisissez ou collez le code lu sur le QR du patient',
            "Type or paste the code from the patient's QR",
          )}
          scanTitle={pickLocalized("Scanner l'ordonnance", 'Scan prescription')}
          busy={isFetching}
          isOpen={sold !== null}
        />
        {problem && <ErrorBanner message={problem} />}
        {sold && (
          <PrescriptionSale
            key={opening.number}
            organisationId={organisationId}
            token={opening.token}
            prescription={sold}
            leftOut={leftOut.number === opening.number ? leftOut.items : []}
            onSold={openAgain}
          />
        )}
        {!isSelling && !isFetching && <OpenOrders orders={ordered ?? []} organisationId={organisationId} />}
        {ordered?.length === 0 && !sold && (
          <EmptyNote
            hint={pickLocalized(
              'Les patients commandent ce que votre Shop propose : ajoutez-y vos médicaments et vos prix.',
              'Patients order what your Shop offers: add your medicines and prices there.',
            )}
            action={
              <TonalButton label={pickLocalized('Ouvrir mon Shop', 'Open my Shop')} onPress={openShop} />
            }
          >
            {pickLocalized('Aucune commande.', 'No order.')}
          </EmptyNote>
        )}
      </PageBody>
    </>
  );
}
