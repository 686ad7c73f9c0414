import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type {
  MyPrescriptionProcedures,
  PharmacyOfferRow,
  SentOrderRow,
} from '../../../../contract/pharmacy/my_prescriptions';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import { AppError } from '../../../core/errors/app_error';
import { prescriptionActivityProvider } from './purchases';

const offersOf = (prescriptionId: string) => ({ queryKey: ['pharmacy_offers', prescriptionId] });

/** Which pharmacies of a zone have something of a prescription; without a zone, of the one where the patient lives. */
export const pharmacyOffersProvider = (prescriptionId: string, zone: string | null) =>
  queryOptions({
    queryKey: [...offersOf(prescriptionId).queryKey, zone],
    queryFn: () =>
      callAppRpc('prescription_pharmacy_offers', { p_prescription: prescriptionId, p_zone: zone }),
    staleTime: 0,
  });

type Order = Omit<MyPrescriptionProcedures['create_pharmacy_order']['params'], 'p_prescription'>;
export type SendOrder = (offer: PharmacyOfferRow, order: Order) => Promise<void>;

interface SentOrder {
  pharmacy: string;
  order: Order;
}

/**
 * Sends the orders of one prescription. When the answer to one was lost, the next one first reads what has been ordered,
 * so that nobody buys the same medicines twice.
 */
export function orderOnce(holders: QueryClient, prescriptionId: string): SendOrder {
  const activity = prescriptionActivityProvider(prescriptionId);
  let open: OpenTries<SentOrderRow, SentOrder> | null = null;
  const send = createOnce({
    holders,
    list: activity,
    rowsOf: ({ orders }) => orders ?? [],
    isSame: (row, { pharmacy, order }: SentOrder) =>
      row.pharmacy === pharmacy &&
      row.mode === order.p_delivery_mode &&
      row.items?.length === order.p_items.length,
    create: ({ order }) => callAppRpc('create_pharmacy_order', { p_prescription: prescriptionId, ...order }),
    memory: {
      read: () => open,
      write(tries) {
        open = tries;
      },
    },
  });
  return async ({ name }, order) => {
    try {
      await send({ pharmacy: name, order });
    } catch (failure) {
      // She knows now that the earlier one has arrived; another one is meant as it says.
      if (failure instanceof AppError && failure.kind === 'savedWithoutChanges') open = null;
      throw failure;
    } finally {
      // The next order is compared with what there is by then.
      void holders.resetQueries(activity);
    }
    void holders.invalidateQueries(offersOf(prescriptionId));
  };
}
