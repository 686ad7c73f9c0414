import type { ShopItem } from '../../../../contract/pharmacy/shop';
import { vocabulary } from '../../../core/text/vocabulary';

/** In the order in which they are offered. */
export const shopAvailabilities = vocabulary(
  {
    AVAILABLE: ['Disponible', 'Available', 'teal'],
    TEMP_UNAVAILABLE: ['Temporairement indisponible', 'Temporarily unavailable', 'orange'],
    UNAVAILABLE: ['Indisponible', 'Unavailable', 'red'],
  },
  'UNAVAILABLE',
);

/** The plain form of shelves and tills, the same in both languages: "2500 CDF", "25.50 CDF". */
export function formatShopPrice(minor: number | null, currency: string | null): string {
  const amount = minor ?? 0;
  const number = amount % 100 === 0 ? String(amount / 100) : (amount / 100).toFixed(2);
  return currency ? `${number}\u00a0${currency}` : number;
}

export const shopItemDetails = ({ dci, strength, form, presentation }: ShopItem): string =>
  [dci, strength, form, presentation].filter(Boolean).join(' · ');
