import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineShoppingBag from '~icons/ic/outline-shopping-bag';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import IcRoundArrowBack from '~icons/ic/round-arrow-back';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import { toAppError } from '../../../core/errors/app_error';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { goBack, pushView } from '../../../core/navigation/page_stack';
import { type PickLocalized, useLanguage, usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { ScannedCodeField } from '../../../core/ui/fields/scanned_code_field';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { BarButton } from '../../../core/ui/pages/bar_button';
import { PageBody } from '../../../core/ui/pages/page_body';
import { openQrScanner } from '../../../core/ui/pages/qr_scanner_page';
import { type Opening, openedPrescriptionProvider } from './opened_prescription';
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
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [token, setToken] = useState('');
  const [opening, setOpening] = useState<Opening>({ token: '', number: 0 });
  const hasOpened = opening.number > 0;
  const { data, error, isFetching } = useQuery({
    ...openedPrescriptionProvider(organisationId, opening),
    enabled: hasOpened,
  });

  const openPrescriptionByToken = (text: string) =>
    setOpening(({ number }) => ({ token: text.trim(), number: number + 1 }));
  /** Unless the next patient's has been opened meanwhile. */
  const openAgain = (leftOut: readonly string[]) =>
    setOpening((latest) =>
      latest === opening ? { token: latest.token, number: latest.number + 1, leftOut } : latest,
    );
  const scanPrescriptionToken = async () => {
    const read = await openQrScanner(pickLocalized("Scanner l'ordonnance", 'Scan prescription'));
    if (read === undefined) return;
    setToken(read);
    openPrescriptionByToken(read);
  };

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
        icons={
          <BarButton
            label="Shop"
            icon={<IcOutlineStorefront />}
            onPress={() => void pushView(shop({ organisationId }))}
          />
        }
        action={{
          label: pickLocalized('Commandes', 'Orders'),
          icon: <IcOutlineShoppingBag />,
          onPress: () => void pushView(orders({ organisationId })),
        }}
      />
      <PageBody>
        <ScannedCodeField
          label={pickLocalized("Code de l'ordonnance (QR)", 'Prescription code (QR)')}
          note={pickLocalized(
            'Saisissez ou collez le code lu sur le QR du patient',
            "Type or paste the code from the patient's QR",
          )}
          value={token}
          onChange={setToken}
          // Also while another prescription is being opened: the next patient's code counts.
          onEnter={openPrescriptionByToken}
          settled={hasOpened && !isFetching ? opening : null}
          trailing={
            <IconButton
              label={pickLocalized('Scanner le code QR', 'Scan QR code')}
              icon={<IcRoundQrCodeScanner />}
              disabled={isFetching}
              onPress={() => void scanPrescriptionToken()}
            />
          }
        />
        <PrimaryButton
          label={pickLocalized('Ouvrir', 'Open')}
          busy={isFetching}
          onPress={() => openPrescriptionByToken(token)}
        />
        {problem && <ErrorBanner message={problem} />}
        {data?.dispensable === true && (
          <PrescriptionSale
            key={opening.number}
            organisationId={organisationId}
            token={opening.token}
            prescription={data}
            leftOut={opening.leftOut}
            onSold={openAgain}
          />
        )}
      </PageBody>
    </>
  );
}
