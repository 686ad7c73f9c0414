import type { PickLocalized } from './language';
import type { Format } from './use_format';

/** From which day to which something holds: "4 sept. 2026 → 27 janv. 2027", or "à partir du 4 sept. 2026". */
export function periodText(
  pickLocalized: PickLocalized,
  format: Format,
  first: string | null,
  last: string | null,
): string {
  const from = first && format.date(first);
  const until = last && format.date(last);
  if (from && until) return from === until ? from : `${from} → ${until}`;
  if (from) return pickLocalized(`à partir du ${from}`, `from ${from}`);
  return until ? pickLocalized(`jusqu'au ${until}`, `until ${until}`) : '';
}
