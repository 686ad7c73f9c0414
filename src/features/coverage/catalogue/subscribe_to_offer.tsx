import type { QueryClient } from '@tanstack/react-query';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import type { CatalogueOfferRow, CatalogueOrganisationRow } from '../../../../contract/coverage/plans';
import { usePage } from '../../../core/navigation/page_context';
import { goTo, isPageOpen, type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { rereadCoverage } from '../membership/insurance_overview';
import { MembershipFormSheet } from './membership_form_sheet';

/** What a member agrees to. */
export const whatIsAllowed = [
  "En souscrivant, vous autorisez l'assureur à vérifier vos droits et à traiter vos demandes de prise en charge ; il n'accède pas à votre dossier médical. L'adhésion devient active quand l'assureur confirme la réception de la première prime. Tuvela ne prend aucune commission.",
  'By subscribing, you allow the insurer to check your entitlements and process your claims; it does not access your medical record. The membership becomes active once the insurer confirms the first premium. Tuvela takes no commission.',
] as const;

interface Subscription {
  organisation: CatalogueOrganisationRow;
  offer: CatalogueOfferRow;
}

interface Asked extends Subscription {
  page: OpenPage;
  holders: QueryClient;
  pickLocalized: PickLocalized;
}

/** Asks for consent, then for what the organisation wants to know, and ends with the new member's number. */
export async function subscribeToOffer(asked: Asked) {
  const { page, holders, pickLocalized, organisation, offer } = asked;
  const isSure = await confirmAction({
    title: pickLocalized('Confirmer la souscription', 'Confirm subscription'),
    text: pickLocalized(
      `Souscrire à l'offre « ${offer.name} » de ${organisation.name} ? Votre accord sera enregistré.`,
      `Subscribe to the “${offer.name}” plan from ${organisation.name}? Your consent will be recorded.`,
    ),
    note: pickLocalized(...whatIsAllowed),
    confirmLabel: pickLocalized('Souscrire', 'Subscribe'),
  });
  if (!isSure || !isPageOpen(page)) return;
  const memberNumber = await pushView<string>(
    <MembershipFormSheet organisation={organisation} offer={offer} />,
    'sheet',
  );
  // Also whoever gives up after a failed try has to see whether it had arrived.
  rereadCoverage(holders);
  if (memberNumber === undefined || !isPageOpen(page)) return;
  await pushView(
    <RequestSentDialog organisation={organisation} offer={offer} memberNumber={memberNumber} />,
    'dialog',
  );
  if (isPageOpen(page)) goTo('/insurance');
}

function RequestSentDialog({ organisation, offer, memberNumber }: Subscription & { memberNumber: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={pickLocalized("Demande d'adhésion envoyée", 'Membership request sent')}
      actions={<PrimaryButton label={pickLocalized('Continuer', 'Continue')} onPress={() => page.close()} />}
    >
      <InfoNote icon={<IcRoundCheckCircle />} tone="teal">
        {pickLocalized(
          `Votre numéro d'adhérent : ${memberNumber}. L'adhésion sera active dès que l'assureur aura reçu la première prime.`,
          `Your member number: ${memberNumber}. The membership will be active once the insurer receives the first premium.`,
        )}
      </InfoNote>
      {offer.payment_terms && <p>{offer.payment_terms}</p>}
      {organisation.claims_contact && <p>{organisation.claims_contact}</p>}
    </DialogFrame>
  );
}
