import { roundMinor } from '../../../contract/money';
import type { Language } from './language';

/** Money is whole minor units, hundredths of the currency's unit. */
export interface MoneyAmount {
  amount: number;
  currency: string;
}

const separators = {
  fr: { thousands: '\u202f', decimal: ',' },
  en: { thousands: ',', decimal: '.' },
} satisfies Record<Language, unknown>;

function formatMoney(language: Language, amount: number, currency: string, decimals: number): string {
  const { thousands, decimal } = separators[language];
  const [units = '', cents] = (Math.abs(amount) / 100).toFixed(decimals).split('.');
  const grouped = units.replace(/\B(?=(\d{3})+$)/g, thousands);
  const number = cents ? grouped + decimal + cents : grouped;
  const sign = amount < 0 ? '-' : '';
  return language === 'en' ? `${sign}${currency}${number}` : `${sign}${number}\u00a0${currency}`;
}

/** An amount as it is typed, in whole minor units; half a unit counts as one. */
export const toMinorUnits = (amount: number): number => roundMinor(amount * 100);

/** A price as it is offered: with cents only when it has some ("1 500 CDF", "USD10.50"). */
export const formatMinorUnits = (language: Language, amount: number, currency: string): string =>
  formatMoney(language, amount, currency, amount % 100 === 0 ? 0 : 2);

const currencyDecimals = new Map<string, number>();

/** How many decimals a currency is written with: two for the Congolese franc, none for Rwanda's. */
function decimalsOf(currency: string): number {
  let decimals = currencyDecimals.get(currency);
  if (decimals === undefined) {
    try {
      const format = new Intl.NumberFormat('en', { style: 'currency', currency });
      decimals = format.resolvedOptions().maximumFractionDigits ?? 2;
    } catch {
      decimals = 2;
    }
    currencyDecimals.set(currency, decimals);
  }
  return decimals;
}

/** An amount with all the decimals of its currency ("1 500,00 CDF"). */
export const formatMinorAmount = (language: Language, amount: number, currency: string): string =>
  formatMoney(language, amount, currency, decimalsOf(currency));

/** The plain form of accounts and invoices, the same in both languages ("1500.00 CDF"). */
export function formatMinorFixed(amount: number | null | undefined, currency?: string | null): string {
  const number = ((amount ?? 0) / 100).toFixed(2);
  return currency ? `${number}\u00a0${currency}` : number;
}
