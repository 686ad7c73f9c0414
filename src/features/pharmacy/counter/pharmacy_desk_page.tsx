import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineShoppingBag from '~icons/ic/outline-shopping-bag';
import IcOutlineStorefront from '~icons/ic/outline-storefront';
import IcRoundArrowBack from '~icons/ic/round-arrow-back';
import { toAppError } from '../../../core/errors/app_error';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { CodeOpener, useOpening } from '../../../core/form/opened_by_code';
import { goBack, push } from '../../../core/navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { StoppedOrganisation } from '../../../core/ui/pages/stopped_organisation';
import { openedPrescriptionProvider } from './opened_prescription';
import { PrescriptionSale } from './prescription_sale';

const refusedBecause = vocabulary(
  {
    NOT_FOUND: ["Aucune ordonnance n'a ce code.", 'No prescription has this code.'],
    EXPIRED: ['Sa durée de validité est passée.', 'It is no longer valid.'],
    REVOKED: ["Le médecin l'a annulée.", 'The doctor has cancelled it.'],
  },
  ['', ''],
);

/** Where a pharmacy serves somebody who shows the code of a prescription. */
export const PharmacyDeskPage = ({ organisationId }: { organisationId: string }) => (
  <WithKeptAnswers of={`pharmacy ${organisationId}`}>
    {(answers) => <PharmacyDesk organisationId={organisationId} {...answers} />}
  </WithKeptAnswers>
);

/** With the code with which a prescription was open when the page was lost. */
interface PharmacyDeskProps extends KeptAnswers {
  organisationId: string;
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

  const sold = data?.dispensable === true ? data : null;
  const refused = data && data.dispensable !== true ? data.status : null;
  const failure = error && !isFetching ? toAppError(error).messageIn(language) : null;
  return (
    <>
      <AppTopBar
        title={pickLocalized('Pharmacie', 'Pharmacy')}
        // An action with its word leaves no room for the way home on a phone.
        automaticNavigation={false}
        leading={
          <IconButton
            label={pickLocalized('Retour', 'Back')}
            icon={<IcRoundArrowBack />}
            onPress={() => goBack()}
          />
        }
        icons={
          <IconButton
            label="Shop"
            icon={<IcOutlineStorefront />}
            onPress={() => void push(`/pro/pharmacy/${organisationId}/shop`)}
          />
        }
        action={{
          label: pickLocalized('Commandes', 'Orders'),
          icon: <IcOutlineShoppingBag />,
          onPress: () => void push(`/pro/pharmacy/${organisationId}/orders`),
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
        />
        {failure && <ErrorBanner message={failure} />}
        {refused && (
          <>
            <ErrorBanner
              message={
                pickLocalized('Ordonnance non délivrable : ', 'Prescription not dispensable: ') + refused
              }
            />
            <p>{refusedBecause.label(pickLocalized, refused)}</p>
          </>
        )}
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
      </PageBody>
    </>
  );
}
