import type { JsonMap } from '../../../core/backend/json_map';
import type { PickLocalized } from '../../../core/text/language';

function yearsText(pickLocalized: PickLocalized, years: number): string {
  if (years === 0) return pickLocalized("Moins d'un an d'expérience", 'Less than 1 year of experience');
  if (years === 1) return pickLocalized("1 an d'expérience", '1 year of experience');
  return pickLocalized(`${years} ans d'expérience`, `${years} years of experience`);
}

/** How long somebody has practised: `{ years, estimated }`, estimated when only the first year is known. */
export function experienceText(pickLocalized: PickLocalized, experience: unknown): string {
  const { years, estimated } = (experience ?? {}) as JsonMap;
  if (typeof years !== 'number') return pickLocalized('Expérience non renseignée', 'Experience not provided');
  const text = yearsText(pickLocalized, Math.trunc(years));
  const note = pickLocalized(
    '(estimation : date exacte non renseignée)',
    '(estimate: exact date not provided)',
  );
  return estimated === true ? `${text} ${note}` : text;
}
