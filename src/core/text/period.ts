import type { PickLocalized } from './language';
import type { Format } from './use_format';

/** From which day to which something holds: "4 sept. 2026 → 27 janv. 2027", or "à partir du 4 sept. 2026". */
export function periodText(
  pickLocalized: PickLocalized,
  format: Format,
  first: string | null,
  last: string | null,
): string {
  if (first && last) return `${format.date(first)} → ${format.date(last)}`;
  if (first) return pickLocalized(`à partir du ${format.date(first)}`, `from ${format.date(first)}`);
  return last ? pickLocalized(`jusqu'au ${format.date(last)}`, `until ${format.date(last)}`) : '';
}
