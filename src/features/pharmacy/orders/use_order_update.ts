import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { AskedOrderStatus, PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { callAppRpc } from '../../../core/backend/backend';
import { type Explain, failureSentence, isSureRefusal } from '../../../core/errors/refusal';
import { promptForNote } from '../../../core/form/text_prompts';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { labelled, wordingIn, wordingText } from '../../../core/text/wording';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { pharmacyOrderStatuses } from './order_steps';
import { pharmacyOrdersInboxProvider } from './pharmacy_orders';

/** Moves an order forward. An acceptance may carry a message, and a refusal says why. */
export function useOrderUpdate(order: PharmacyOrderRow, organisationId: string) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const inbox = pharmacyOrdersInboxProvider(organisationId);
  const updatePharmacyOrderStatus = async (p_status: AskedOrderStatus, p_note: string | null) => {
    // Until the card knows of it, it would offer the same step again. After a refusal a colleague was quicker.
    await callAppRpc('pharmacy_order_update', { p_order: order.id, p_status, p_note }).finally(() =>
      holders.invalidateQueries(inbox),
    );
    // Its card has gone to another part of the page.
    const said = pharmacyOrderStatuses.label(pickLocalized, p_status);
    showMessageSnack(labelled(pickLocalized, order.patient_name, said));
  };
  const explain: Explain = (failure) => {
    const status = holders.getQueryData(inbox.queryKey)?.find(({ id }) => id === order.id)?.status;
    if (!isSureRefusal(failure) || !status || status === order.status) return failureSentence(failure);
    const [french, english] = (['fr', 'en'] as const).map((language) =>
      wordingIn(language, pharmacyOrderStatuses.wording(status)),
    );
    return [
      `Cette commande a changé entre-temps. Elle est maintenant : ${french}.`,
      `This order has changed in the meantime. It is now: ${english}.`,
    ];
  };
  const about = [order.patient_name, ...(order.items ?? []).map(({ name }) => name)]
    .filter(Boolean)
    .join(' — ');
  return useMutation({
    async mutationFn(status: AskedOrderStatus) {
      // "Prête" stands right above it, and what was handed over can't be bought anywhere any more.
      const isSlip =
        status === 'COMPLETED' &&
        order.status === 'ACCEPTED' &&
        !(await confirmAction({
          title: pickLocalized('Déjà remise au patient ?', 'Handed to the patient already?'),
          text: about,
          confirmLabel: pickLocalized('Remise au patient', 'Handed to the patient'),
        }));
      if (isSlip) return;
      const isRefusal = status === 'REJECTED';
      if (!isRefusal && status !== 'ACCEPTED') return updatePharmacyOrderStatus(status, null);
      await promptForNote({
        keptAs: `${status} ${order.id}`,
        about,
        title: isRefusal
          ? pickLocalized('Refuser la commande', 'Decline the order')
          : pickLocalized('Accepter la commande', 'Accept the order'),
        label: isRefusal
          ? pickLocalized('Motif (obligatoire)', 'Reason (required)')
          : pickLocalized(
              'Message (facultatif, ex. heure de livraison)',
              'Message (optional, e.g. delivery time)',
            ),
        saveLabel: pickLocalized('Continuer', 'Continue'),
        required: isRefusal,
        send: (note) => updatePharmacyOrderStatus(status, note || null),
        explain,
      });
    },
    onError: (failure) => showMessageSnack(wordingText(pickLocalized, explain(failure))),
  });
}
