import type { MedicineRoute } from './registry';

/** What a pharmacy sells, and at what price. */
export interface ShopProcedures {
  my_shop: {
    params: { p_org: string; p_q: string; p_availability: ShopAvailability | null };
    answer: MyShop | null;
  };
  shop_add_from_catalog: {
    params: { p_org: string; p_catalog: string; p: ShopSaleDetails };
    answer: null;
  };
  shop_update_item: { params: { p_product: string; p: ShopSaleDetails }; answer: null };
  /** The catalogue and past orders keep it. */
  shop_remove_item: { params: { p_product: string }; answer: null };
}

export type ShopAvailability = 'AVAILABLE' | 'TEMP_UNAVAILABLE' | 'UNAVAILABLE';
export type ShopCurrency = 'CDF' | 'USD';

export interface ShopSaleDetails {
  unit_price_minor: number;
  quantity: number;
  location: string;
  availability: ShopAvailability;
  currency: ShopCurrency;
}

export interface MyShop {
  items: ShopItem[] | null;
  /** Of what the search has found, whatever its availability. */
  counts: ShopCountsRow | null;
  /** The reader may change the shop. */
  can_manage: boolean;
}

export type ShopCountsRow = Record<'total' | 'available' | 'temp_unavailable' | 'unavailable', number>;

export interface ShopItem extends Pick<ShopProductRow, 'dci' | 'strength' | 'form' | 'presentation'> {
  id: string;
  /** None for a product that isn't in the catalogue. */
  catalog_id: string | null;
  catalog: ShopProductRow | null;
  name: string;
  unit_price_minor: number | null;
  currency: string | null;
  stock: number | null;
  /** The stock is what its lots hold. */
  has_lots: boolean;
  availability: string | null;
  location: string | null;
  declared_quantity: number | null;
}

/** The product of the catalogue that the pharmacy sells. */
export interface ShopProductRow {
  id: string;
  brand_name: string | null;
  dci: string | null;
  strength: string | null;
  form: string | null;
  route: MedicineRoute | null;
  presentation: string | null;
}
