import type { OrderStatus } from './orders';
/** What a patient does with her prescriptions: she buys what they name, and follows it. */
export interface MyPrescriptionProcedures {
  my_prescriptions_status: { answer: PrescriptionTrackingRow[] | null };
  /** Begins a treatment with one line. The backend reminds her of its doses. */
  create_plan_from_prescription: { params: { p_item: string; p_reminder_times: string[] }; answer: null };
  prescription_pharmacy_offers: {
    /** Without a zone it is where the patient lives. */
    params: { p_prescription: string; p_zone: string | null };
    answer: PharmacyOffersRow;
  };
  create_pharmacy_order: {
    params: {
      p_prescription: string;
      p_org: string;
      p_items: string[];
      p_delivery_mode: DeliveryMode;
      p_zone: string | null;
      p_address: string | null;
      p_phone: string | null;
    };
    answer: null;
  };
  prescription_activity: { params: { p_prescription: string }; answer: PrescriptionActivityRow };
}

/** Whether something of it can still be bought, until its last day ends. */
export const isOpenPrescription = (status: string): boolean =>
  status === 'SIGNED' || status === 'PARTIALLY_DISPENSED';

export type DeliveryMode = 'PICKUP' | 'DELIVERY';

/** How far somebody has come with what was prescribed to her. */
export type PrescriptionStage = 'to_buy' | 'partially_bought' | 'in_treatment' | 'completed';

export interface PrescriptionTrackingRow {
  prescription_id: string;
  stage: PrescriptionStage | null;
  items_total: number | null;
  items_bought: number | null;
  prescriber_name: string | null;
  items: TrackedItemRow[] | null;
}

export interface TrackedItemRow {
  item_id: string;
  bought: boolean;
  /** "ACTIVE", "COMPLETED" or another one; null as long as there is no treatment. */
  treatment: string | null;
}

export interface PharmacyOffersRow {
  offers: PharmacyOfferRow[] | null;
  bought: { name: string }[] | null;
  remaining: { name: string }[] | null;
  /** Where it was searched. */
  zone: string | null;
}

export interface PharmacyOfferRow {
  org_id: string;
  name: string;
  zone_label: string | null;
  address: string | null;
  available_count: number;
  items_count: number;
  /** Congolese francs where there is none. */
  currency: string | null;
  total_minor: number | null;
  items: OfferedItemRow[];
}

export interface OfferedItemRow {
  item_id: string;
  /** As it was prescribed. */
  name: string;
  /** As the pharmacy sells it. */
  product_name: string | null;
  quantity: number;
  unit_price_minor: number | null;
  line_total_minor: number | null;
  available: boolean;
}

export interface PrescriptionActivityRow {
  /** The purchases, the first one first. */
  phases: PurchaseRow[] | null;
  orders: SentOrderRow[] | null;
  /** The names of what is still to be bought. */
  remaining: string[] | null;
}

export interface PurchaseRow {
  date: string;
  pharmacy: string;
  items: { name: string; quantity: number }[] | null;
}

export interface SentOrderRow {
  mode: DeliveryMode;
  pharmacy: string;
  status: OrderStatus;
  items: string[] | null;
  /** What the pharmacy has written with its answer. */
  note: string | null;
}
