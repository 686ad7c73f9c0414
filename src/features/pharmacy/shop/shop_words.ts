import type { ShopItem } from '../../../../contract/pharmacy/shop';
import { currentLanguage } from '../../../core/text/language';
import { formatMinorUnits } from '../../../core/text/money';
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

/** A price on the shelf ("2 500 CDF"); without its currency as a field takes it ("25.50"). */
export function formatShopPrice(minor: number | null, currency: string | null): string {
  const amount = minor ?? 0;
  if (currency) return formatMinorUnits(currentLanguage(), amount, currency);
  return amount % 100 === 0 ? String(amount / 100) : (amount / 100).toFixed(2);
}

export const shopItemDetails = ({ dci, strength, form, presentation }: ShopItem): string =>
  [dci, strength, form, presentation].filter(Boolean).join(' · ');
