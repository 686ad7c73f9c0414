/** What patients order from a pharmacy, as the pharmacy sees it. */
export interface PharmacyOrderProcedures {
  pharmacy_orders_inbox: { params: { p_org: string }; answer: PharmacyOrderRow[] | null };
  pharmacy_order_update: {
    params: {
      p_order: string;
      p_status: AskedOrderStatus;
      /** The message of an acceptance or the reason of a refusal. */
      p_note: string | null;
    };
    answer: null;
  };
}

export type AskedOrderStatus = 'ACCEPTED' | 'REJECTED' | 'READY' | 'OUT_FOR_DELIVERY' | 'COMPLETED';

export type OrderStatus = 'SUBMITTED' | AskedOrderStatus | 'CANCELLED';

/** What a pharmacy can make of an order; nothing of one that is over. */
export const nextOrderStatuses: Partial<Record<OrderStatus, readonly AskedOrderStatus[]>> = {
  SUBMITTED: ['REJECTED', 'ACCEPTED'],
  ACCEPTED: ['READY', 'OUT_FOR_DELIVERY', 'COMPLETED'],
  READY: ['OUT_FOR_DELIVERY', 'COMPLETED'],
  OUT_FOR_DELIVERY: ['COMPLETED'],
};

export interface PharmacyOrderRow {
  id: string;
  status: OrderStatus;
  /** "DELIVERY", or another one for what the patient fetches. */
  delivery_mode: string;
  patient_name: string | null;
  created_at: string;
  delivery_address: string | null;
  delivery_zone: string | null;
  contact_phone: string | null;
  items: OrderedItemRow[] | null;
  /** The names of what the patient has bought somewhere else already. */
  bought_elsewhere: string[] | null;
  total_minor: number | null;
  currency: string | null;
}

export interface OrderedItemRow {
  name: string;
  strength: string | null;
  quantity: number;
  unit_price_minor: number | null;
}
