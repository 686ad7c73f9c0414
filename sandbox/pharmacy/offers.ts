import { roundMinor } from '../../contract/money';
import type { OfferedItemRow, PharmacyOfferRow } from '../../contract/pharmacy/my_prescriptions';
import type { World } from '../engine/world';
import { isWithin, zoneLabel } from '../geo/zones';
import { leftToSell } from './sales';
import { answers, stockOf } from './stock';
import type { PharmacyProduct, PrescriptionItem } from './tables';

type Currency = PharmacyProduct['currency'];

function offerOf(
  { tables, clock }: World,
  organisationId: string,
  currency: Currency,
  item: PrescriptionItem,
): OfferedItemRow {
  const quantity = leftToSell(tables, item);
  const isThere = (product: PharmacyProduct) =>
    product.active &&
    product.currency === currency &&
    product.availability === 'AVAILABLE' &&
    (stockOf(tables, clock, product) ?? quantity) >= quantity;
  const product = tables.pharmacyProducts
    .where((each) => each.organisationId === organisationId && isThere(each) && answers(tables, each, item))
    .sort((one, other) => one.unitPriceMinor - other.unitPriceMinor)[0];
  return {
    item_id: item.id,
    name: item.medicationName,
    product_name: product?.name ?? null,
    quantity,
    unit_price_minor: product?.unitPriceMinor ?? null,
    line_total_minor: product ? roundMinor(product.unitPriceMinor * quantity) : null,
    available: product !== undefined,
  };
}

export const sumOf = (items: OfferedItemRow[]): number =>
  items.reduce((sum, { line_total_minor }) => sum + (line_total_minor ?? 0), 0);

/** What one pharmacy has of the lines; null when it has none of them. */
export function offerFrom(
  world: World,
  organisationId: string,
  lines: PrescriptionItem[],
): PharmacyOfferRow | null {
  const { tables } = world;
  const { legalName, zoneCode, address } = tables.organisations.mustGet(organisationId);
  const itemsIn = (currency: Currency) => lines.map((line) => offerOf(world, organisationId, currency, line));
  const availableIn = (currency: Currency) => itemsIn(currency).filter((item) => item.available);
  // An offer has one total, so it holds the prices in the currency that has more of the lines.
  const currency = availableIn('USD').length > availableIn('CDF').length ? 'USD' : 'CDF';
  const items = itemsIn(currency);
  const available = items.filter((item) => item.available);
  if (available.length === 0) return null;
  return {
    org_id: organisationId,
    name: legalName,
    zone_label: zoneLabel(zoneCode),
    address,
    available_count: available.length,
    items_count: lines.length,
    currency,
    total_minor: sumOf(available),
    items,
  };
}

/** The pharmacies of a zone, or of the country, that have something of it: first those that have most, then the cheapest. */
export const offersIn = (world: World, zone: string | null, lines: PrescriptionItem[]): PharmacyOfferRow[] =>
  world.tables.organisations
    .where(
      ({ type, status, zoneCode }) =>
        type === 'PHARMACY' && status === 'VERIFIED' && (zone === null || isWithin(zoneCode, zone)),
    )
    .flatMap(({ id }) => offerFrom(world, id, lines) ?? [])
    .sort(
      (one, other) =>
        other.available_count - one.available_count || (one.total_minor ?? 0) - (other.total_minor ?? 0),
    );
