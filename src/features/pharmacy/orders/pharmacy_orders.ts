import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import type { AskedOrderStatus, PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { callAppRpc } from '../../../core/backend/backend';
import { promptForNote } from '../../../core/form/text_prompts';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';

/** What patients have ordered from a pharmacy, in the backend's order. Whoever is told of a new order must find it. */
export const pharmacyOrdersInboxProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['pharmacy_orders_inbox', organisationId],
    queryFn: async () => (await callAppRpc('pharmacy_orders_inbox', { p_org: organisationId })) ?? [],
    staleTime: 0,
    refetchOnWindowFocus: true,
  });

/** Moves an order forward. An acceptance may carry a message, and a refusal says why. */
export function useOrderUpdate(order: PharmacyOrderRow, organisationId: string) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const updatePharmacyOrderStatus = async (p_status: AskedOrderStatus, p_note: string | null) => {
    await callAppRpc('pharmacy_order_update', { p_order: order.id, p_status, p_note });
    // Until the card knows of it, it would offer the same step again.
    await holders.invalidateQueries(pharmacyOrdersInboxProvider(organisationId));
  };
  return useMutation({
    async mutationFn(status: AskedOrderStatus) {
      const isRefusal = status === 'REJECTED';
      if (!isRefusal && status !== 'ACCEPTED') return updatePharmacyOrderStatus(status, null);
      await promptForNote({
        keptAs: `${status} ${order.id}`,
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
      });
    },
    onError: showErrorSnack,
  });
}
