/** The national registry of medicines and of what else pharmacies sell. */
export interface RegistryProcedures {
  medicine_filters: { answer: { forms: { form: string }[] | null } | null };
  medicine_search: {
    params: {
      p_q: string;
      p_form: string | null;
      p_kind: string | null;
      p_class: string | null;
      p_only_valid: boolean;
      p_limit: number;
      p_offset: number;
    };
    answer: MedicineSearchAnswer | null;
  };
  medicine_detail: { params: { p_id: string }; answer: MedicineSheetRow | null };
  /** Asks the administration to add a product. */
  medicine_request_add: {
    params: { p: Record<MedicineAdditionField, string>; p_sources: string; p_org: string | null };
    answer: null;
  };
}

export interface MedicineSearchAnswer {
  items: MedicineRow[] | null;
  /** Of all that match, listed or not. */
  total: number;
  /** What to do when nothing matches. */
  hint: string | null;
}

/** Whether a product may be sold in the country. */
export type RdcStatus =
  | 'AMM_VALID'
  | 'AMM_EXPIRED'
  /** Nobody knows until when. */
  | 'AMM_LISTED'
  | 'WITHDRAWN'
  | 'UNVERIFIED';

export type ProductKind = 'MEDICINE' | 'COSMETIC' | 'MEDICAL_DEVICE' | 'SUPPLEMENT' | 'DIAGNOSTIC' | 'OTHER';

export type MedicineRoute =
  | 'ORAL'
  | 'INJECTABLE'
  | 'CUTANEOUS'
  | 'OPHTHALMIC'
  | 'RECTAL'
  | 'VAGINAL'
  | 'INHALED'
  | 'NASAL'
  | 'AURICULAR'
  | 'OTHER';

export interface MedicineRow {
  id: string;
  brand_name: string | null;
  /** The international name of the active ingredient. */
  dci: string | null;
  strength: string | null;
  form: string | null;
  route: MedicineRoute | null;
  presentation: string | null;
  rdc_status: RdcStatus;
  product_kind: ProductKind | null;
  /** The active ingredient stands in the national list of essential medicines. */
  lnme_dci: boolean;
}

export interface MedicineSheetRow extends MedicineRow {
  code: string;
  rdc_amm_number: string | null;
  /** Calendar days. */
  rdc_amm_registered_on: string | null;
  rdc_amm_expires_on: string | null;
  /** Where the status comes from. */
  source: { name: string | null; reference: string | null; retrieved_on: string | null } | null;
  in_latest_source: boolean | null;
  lnme: EssentialMedicineRow[] | null;
  composition: string | null;
  therapeutic_class: string | null;
  manufacturer: string | null;
  authorization_holder: string | null;
  origin_country: string | null;
  medical: MedicalInformationRow | null;
  notice: string | null;
}

export interface EssentialMedicineRow {
  id: string;
  strength: string | null;
  form: string | null;
  /** "CHILDREN", or another one for adults. */
  part: string;
}

export type MedicalTopic =
  | 'description'
  | 'indications'
  | 'administration'
  | 'dosage_reference'
  | 'contraindications'
  | 'precautions'
  | 'adverse_effects'
  | 'interactions'
  | 'storage'
  | 'warnings';

/** Without a source nobody has verified it. */
export type MedicalInformationRow = Record<MedicalTopic | 'source' | 'verified_on', string | null>;

export type MedicineAdditionField =
  'brand_name' | 'dci' | 'strength' | 'form' | 'presentation' | 'manufacturer' | 'rdc_amm_number';
