import type { Tariff } from '../../../../contract/coverage/agreements';
import type { Wording } from '../../../core/text/wording';
import { centsIn } from '../written_amounts';

const piecesOf = (text: string): string[] =>
  text
    .split(';')
    .map((piece) => piece.trim())
    .filter(Boolean);

/** The texts between semicolons. */
export const parseServices = piecesOf;

/** "C1=Consultation=12,5"; null for what has no three parts or no price. */
function parseTariff(piece: string): Tariff | null {
  const [code = '', label = '', price, ...more] = piece.split('=').map((part) => part.trim());
  const priceMinor = centsIn(price ?? '');
  if (!code || !label || priceMinor == null || more.length > 0) return null;
  return { code, label, price_minor: priceMinor };
}

export const parseTariffText = (text: string): Tariff[] =>
  piecesOf(text).flatMap((piece) => parseTariff(piece) ?? []);

/** Names the first tariff that would be lost, or cost nothing. */
export function tariffProblem(text: string): Wording | null {
  const unreadable = piecesOf(text).find((piece) => parseTariff(piece) == null);
  if (unreadable === undefined) return null;
  return [
    `Tarif illisible\u00a0: « ${unreadable} ». Écrivez code=libellé=prix, comme C1=Consultation=12,50.`,
    `This tariff can't be read: "${unreadable}". Write code=label=price, such as C1=Consultation=12.50.`,
  ];
}
