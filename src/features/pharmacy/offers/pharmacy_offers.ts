import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type {
  MyPrescriptionProcedures,
  PharmacyOfferRow,
  SentOrderRow,
} from '../../../../contract/pharmacy/my_prescriptions';
import { callAppRpc } from '../../../core/backend/backend';
import { requireJsonMap } from '../../../core/backend/json_map';
import { isSameContent } from '../../../core/backend/same_content';
import { type Explain, failureSentence } from '../../../core/errors/refusal';
import { formatMinorAmount } from '../../../core/text/money';
import { isAwaited, prescriptionActivityProvider } from './purchases';

const offersOf = (prescriptionId: string) => ({ queryKey: ['pharmacy_offers', prescriptionId] });

/** Which pharmacies of a zone have something of a prescription; without a zone, of the one where the patient lives. */
export const pharmacyOffersProvider = (prescriptionId: string, zone: string | null) =>
  queryOptions({
    queryKey: [...offersOf(prescriptionId).queryKey, zone],
    queryFn: async () =>
      requireJsonMap(
        await callAppRpc('prescription_pharmacy_offers', { p_prescription: prescriptionId, p_zone: zone }),
      ),
    staleTime: 0,
  });

type Order = MyPrescriptionProcedures['create_pharmacy_order']['params'];

/** The pharmacy has an order for these medicines already. */
class AlreadyOrdered extends Error {
  constructor(readonly medicines: string) {
    super();
  }
}

/** Another pharmacy brings them already: she may have heard nothing of it. */
class OrderedElsewhere extends Error {
  constructor(readonly pharmacies: string) {
    super();
  }
}

/** It costs something else than what she has read. */
class ChangedPrice extends Error {
  constructor(
    readonly total: number,
    readonly currency: string,
  ) {
    super();
  }
}

export const explainOrder: Explain = (failure) => {
  if (failure instanceof AlreadyOrdered) {
    return [
      `Déjà commandé dans cette pharmacie : ${failure.medicines}. Décochez ces médicaments pour commander le reste.`,
      `Already ordered from this pharmacy: ${failure.medicines}. Untick these medicines to order the rest.`,
    ];
  }
  if (failure instanceof OrderedElsewhere) {
    const { pharmacies } = failure;
    return [
      `Déjà commandé à ${pharmacies}. Envoyez encore une fois pour commander ici aussi.`,
      `Already ordered from ${pharmacies}. Send once more to order here as well.`,
    ];
  }
  if (failure instanceof ChangedPrice) {
    const { total, currency } = failure;
    return [
      `Le total a changé : ${formatMinorAmount('fr', total, currency)}. Envoyez encore une fois pour commander à ce prix.`,
      `The total has changed: ${formatMinorAmount('en', total, currency)}. Send once more to order at this price.`,
    ];
  }
  return failureSentence(failure);
};

/** What some of the offered medicines cost together. */
export const totalOf = ({ items }: PharmacyOfferRow, itemIds: readonly string[]): number =>
  items
    .filter(({ item_id }) => itemIds.includes(item_id))
    .reduce((sum, { line_total_minor }) => sum + (line_total_minor ?? 0), 0);

/** What is asked for again although this pharmacy is still to hand it over. */
export function orderedAgain(
  orders: readonly SentOrderRow[],
  { name, items }: PharmacyOfferRow,
  itemIds: readonly string[],
): string[] {
  const open = orders.filter((order) => order.pharmacy === name && isAwaited(order));
  const ordered = new Set(open.flatMap((order) => order.items ?? []));
  return items
    .filter((item) => itemIds.includes(item.item_id))
    .filter((item) => ordered.has(item.name) || ordered.has(item.product_name ?? item.name))
    .map((item) => item.name);
}

/**
 * Sends an order after a look at what was ordered before, so that nobody buys the same medicines twice: not after a
 * lost answer either, whatever has happened to the page since.
 */
export function orderFromPharmacy(holders: QueryClient, offer: PharmacyOfferRow) {
  /** The latest try, of which nobody knows yet whether it has arrived. */
  let unanswered: Order | null = null;
  /** The changed price that she was told last, and of what. */
  let told: unknown = null;
  let toldElsewhere: unknown = null;
  /** While she was choosing, the pharmacy may have changed a price. What it has sold out, it refuses by itself. */
  const mustCostAsRead = async ({ p_prescription, p_zone, p_items }: Order) => {
    const { offers } = await holders.fetchQuery(pharmacyOffersProvider(p_prescription, p_zone));
    const now = offers?.find(({ org_id }) => org_id === offer.org_id);
    const isThere = (id: string) => now?.items.some(({ item_id, available }) => item_id === id && available);
    if (!now || !p_items.every(isThere)) return;
    const priceIn = (read: PharmacyOfferRow) => [p_items, totalOf(read, p_items), read.currency];
    const price = priceIn(now);
    if (isSameContent(price, priceIn(offer)) || isSameContent(price, told)) return;
    told = price;
    throw new ChangedPrice(totalOf(now, p_items), now.currency ?? 'CDF');
  };
  return async (order: Order): Promise<void> => {
    const activity = prescriptionActivityProvider(order.p_prescription);
    const { orders } = await holders.fetchQuery(activity);
    const again = orderedAgain(orders ?? [], offer, order.p_items);
    if (again.length > 0 && !isSameContent(order, unanswered)) throw new AlreadyOrdered(again.join(', '));
    const elsewhere = (orders ?? []).filter(
      (each) =>
        each.pharmacy !== offer.name &&
        orderedAgain([each], { ...offer, name: each.pharmacy }, order.p_items).length > 0,
    );
    if (elsewhere.length > 0 && !isSameContent(order.p_items, toldElsewhere)) {
      toldElsewhere = order.p_items;
      throw new OrderedElsewhere([...new Set(elsewhere.map(({ pharmacy }) => pharmacy))].join(', '));
    }
    try {
      if (again.length === 0) {
        await mustCostAsRead(order);
        unanswered = order;
        await callAppRpc('create_pharmacy_order', order);
      }
    } finally {
      // Also after a refusal: the pharmacy may have sold its last pack.
      void holders.invalidateQueries(activity);
      void holders.invalidateQueries(offersOf(order.p_prescription));
    }
  };
}
