import type { Clock } from '../engine/clock';
import type { Tables } from '../tables';
import type { PharmacyProduct } from './tables';

export const lotsOf = ({ inventoryLots }: Tables, { id }: PharmacyProduct) =>
  inventoryLots.where(({ productId }) => productId === id);

/** How much of a product a pharmacy can sell: what its lots hold, or what it says where it keeps none. */
export function stockOf(tables: Tables, clock: Clock, product: PharmacyProduct): number | null {
  const lots = lotsOf(tables, product);
  if (lots.length === 0) return product.declaredQuantity;
  const today = clock.today();
  return lots.reduce((sum, lot) => (lot.expiresOn < today ? sum : sum + lot.quantity), 0);
}
