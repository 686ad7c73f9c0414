/** What a pharmacy does with the prescription that somebody shows at its counter. */
export interface CounterProcedures {
  pharmacy_open_prescription: {
    params: { p_token: string; p_org: string };
    answer: OpenedPrescription | null;
  };
  /** Takes one line, or a part of it, from a lot in stock. */
  dispense_prescription: {
    params: { p_token: string; p_org: string; p_lines: [DispensedLine] };
    answer: null;
  };
  /** Sells all that is left of the lines. */
  confirm_prescription_sale: {
    params: { p_token: string; p_org: string; p_lines: { item_id: string }[] };
    answer: null;
  };
}

export interface OpenedPrescription {
  dispensable: boolean;
  /** "VALID", "VALID_TEST_SIGNATURE", or why it can't be dispensed. */
  status: string;
  patient_name: string | null;
  patient_birth_year: number | string | null;
  items: OpenedPrescriptionItem[] | null;
}

export interface OpenedPrescriptionItem {
  item_id: string;
  medication_name: string;
  strength: string | null;
  form: string | null;
  dose_text: string | null;
  /** Not sold yet. */
  remaining: number | null;
}

export interface DispensedLine {
  item_id: string;
  product_id: string;
  lot_id: string;
  quantity: number;
}

export interface CounterTables {
  /** Of the pharmacies that the reader works for. */
  pharmacy_products: PharmacyProductRow;
}

export interface PharmacyProductRow {
  id: string;
  org_id: string;
  name: string;
  dci: string | null;
  strength: string | null;
  form: string | null;
  /** Not taken out of the shop. */
  active: boolean;
  inventory_lots(): InventoryLotRow[];
}

export interface InventoryLotRow {
  id: string;
  lot_number: string;
  /** A calendar day. */
  expires_on: string;
  quantity: number;
}
