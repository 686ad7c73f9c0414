import type { ShopCountsRow, ShopItem, ShopProcedures, ShopSaleDetails } from '../../contract/pharmacy/shop';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { plainText } from '../geo/zones/plain_text';
import { lotsOf, stockOf } from './stock';
import type { PharmacyProduct } from './tables';

function itemRow({ tables, clock }: World, product: PharmacyProduct): ShopItem {
  const catalog = tables.medicineProducts.get(product.catalogId);
  return {
    id: product.id,
    catalog_id: product.catalogId,
    catalog: catalog
      ? {
          id: catalog.id,
          brand_name: catalog.brandName,
          dci: catalog.dci,
          strength: catalog.strength,
          form: catalog.form,
          route: catalog.route,
          presentation: catalog.presentation,
        }
      : null,
    name: product.name,
    dci: product.dci,
    strength: product.strength,
    form: product.form,
    presentation: product.presentation,
    unit_price_minor: product.unitPriceMinor,
    currency: product.currency,
    stock: stockOf(tables, clock, product),
    has_lots: lotsOf(tables, product).length > 0,
    availability: product.availability,
    location: product.location,
    declared_quantity: product.declaredQuantity,
  };
}

function saleDetails({ unit_price_minor, quantity, location, availability, currency }: ShopSaleDetails) {
  if (!(Number.isSafeInteger(unit_price_minor) && unit_price_minor > 0 && quantity >= 0)) {
    throw new Refusal('FIELDS_MISSING');
  }
  return {
    unitPriceMinor: unit_price_minor,
    declaredQuantity: quantity,
    location: location || null,
    availability,
    currency,
  };
}

const countKeys = {
  AVAILABLE: 'available',
  TEMP_UNAVAILABLE: 'temp_unavailable',
  UNAVAILABLE: 'unavailable',
} as const;

export const shopProcedures: Implementation<ShopProcedures> = {
  my_shop({ p_org, p_q, p_availability }, caller, tables, world) {
    caller.mustWorkAt(p_org);
    const words = plainText(p_q).split(' ').filter(Boolean);
    const found = tables.pharmacyProducts
      .where(({ organisationId, active, name, dci, strength, form }) => {
        const said = plainText([name, dci, strength, form].join(' '));
        return organisationId === p_org && active && words.every((word) => said.includes(word));
      })
      .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
    const counts: ShopCountsRow = { total: found.length, available: 0, temp_unavailable: 0, unavailable: 0 };
    for (const { availability } of found) counts[countKeys[availability]]++;
    return {
      items: found
        .filter(({ availability }) => p_availability === null || availability === p_availability)
        .map((product) => itemRow(world, product)),
      counts,
      can_manage: caller.manages(p_org),
    };
  },

  shop_add_from_catalog({ p_org, p_catalog, p }, caller, tables) {
    caller.mustManage(p_org);
    const catalog = tables.medicineProducts.get(p_catalog);
    if (!catalog) throw new Refusal('CATALOG_ITEM_NOT_FOUND');
    const details = { ...saleDetails(p), active: true };
    // A product that was taken out comes back with its lots, and one that is there isn't added twice.
    const known = tables.pharmacyProducts.find(
      ({ organisationId, catalogId }) => organisationId === p_org && catalogId === p_catalog,
    );
    if (known) tables.pharmacyProducts.update(known.id, details);
    else {
      tables.pharmacyProducts.insert({
        ...details,
        organisationId: p_org,
        catalogId: p_catalog,
        name: catalog.brandName ?? catalog.dci ?? catalog.code,
        dci: catalog.dci,
        strength: catalog.strength,
        form: catalog.form,
        presentation: catalog.presentation,
      });
    }
    return null;
  },

  shop_update_item({ p_product, p }, caller, { pharmacyProducts }) {
    caller.mustManage(pharmacyProducts.mustGet(p_product).organisationId);
    pharmacyProducts.update(p_product, saleDetails(p));
    return null;
  },

  shop_remove_item({ p_product }, caller, { pharmacyProducts }) {
    caller.mustManage(pharmacyProducts.mustGet(p_product).organisationId);
    pharmacyProducts.update(p_product, { active: false });
    return null;
  },
};
