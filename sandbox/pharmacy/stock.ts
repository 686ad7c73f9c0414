import type { Clock } from '../engine/clock';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { Dispensation, InventoryLot, PharmacyProduct, PrescriptionItem } from './tables';

export const lotsOf = ({ inventoryLots }: Tables, { id }: PharmacyProduct) =>
  inventoryLots.where(({ productId }) => productId === id);

/** How much of a product a pharmacy can sell: what its lots hold, or what it says where it keeps none. */
export function stockOf(tables: Tables, clock: Clock, product: PharmacyProduct): number | null {
  const lots = lotsOf(tables, product);
  if (lots.length === 0) return product.declaredQuantity;
  const today = clock.today();
  return lots.reduce((sum, lot) => (lot.expiresOn < today ? sum : sum + lot.quantity), 0);
}

/** Whether a pharmacy may hand out the product for the line: the very one, or the same medicine of another maker. */
export function answers(
  { medicineProducts }: Tables,
  product: PharmacyProduct,
  item: PrescriptionItem,
): boolean {
  if (item.catalogId === null) return product.name === item.medicationName;
  if (product.catalogId === item.catalogId) return true;
  const asked = medicineProducts.get(item.catalogId);
  const sold = medicineProducts.get(product.catalogId);
  return (
    asked !== undefined &&
    asked.dci !== null &&
    asked.dci === sold?.dci &&
    asked.strength === sold.strength &&
    asked.form === sold.form
  );
}

const without = (stock: number, sold: number): number => Math.round((stock - sold) * 1000) / 1000;

export const takeFromLot = ({ inventoryLots }: Tables, { id, quantity }: InventoryLot, sold: number) =>
  inventoryLots.update(id, { quantity: without(quantity, sold) });

/**
 * Takes what a pharmacy has sold of a line from the lots that expire first, and what none of them holds from what it
 * says that it has. Nothing stops the sale: the medicine is in the patient's hands.
 */
export function takeFromStock(
  { tables, clock }: World,
  organisationId: string,
  item: PrescriptionItem,
  quantity: number,
): Pick<Dispensation, 'lotId' | 'quantity'>[] {
  const products = tables.pharmacyProducts.where(
    (product) => product.organisationId === organisationId && answers(tables, product, item),
  );
  const lots = products
    .flatMap((product) => lotsOf(tables, product))
    .filter((lot) => lot.quantity > 0 && lot.expiresOn >= clock.today())
    .sort((one, other) => one.expiresOn.localeCompare(other.expiresOn));
  const taken: Pick<Dispensation, 'lotId' | 'quantity'>[] = [];
  let left = quantity;
  for (const lot of lots) {
    const sold = Math.min(left, lot.quantity);
    if (sold === 0) break;
    takeFromLot(tables, lot, sold);
    taken.push({ lotId: lot.id, quantity: sold });
    left = without(left, sold);
  }
  if (left === 0) return taken;
  const declared = products.find(
    (product) => product.declaredQuantity && lotsOf(tables, product).length === 0,
  );
  const declaredQuantity = Math.max(0, without(declared?.declaredQuantity ?? 0, left));
  if (declared) tables.pharmacyProducts.update(declared.id, { declaredQuantity });
  return [...taken, { lotId: null, quantity: left }];
}
