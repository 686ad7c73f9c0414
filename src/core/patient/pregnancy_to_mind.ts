import { longestPregnancy, type PregnancySummary } from '../../../contract/maternity/pregnancies';
import { currentPregnancy } from './pregnancies';

/** In days; so long most children are breastfed. */
const breastfed = 365;

/** Why a medicine may harm a child. */
export type PregnancyToMind = { weeks: number | null } | { bornAt: string };

/** Of a record that nobody has closed after the birth, and of a birth long ago, nothing is left to mind. */
export function pregnancyToMind(all: readonly PregnancySummary[], now: Date): PregnancyToMind | null {
  const latest = currentPregnancy(all);
  if (latest?.status === 'ONGOING') {
    const days = latest.gestational_days;
    if (days != null && days > longestPregnancy) return null;
    return { weeks: days == null ? null : Math.trunc(days / 7) };
  }
  const bornAt = latest?.newborns?.length ? latest.delivery?.delivered_at : undefined;
  const isFed = bornAt !== undefined && now.getTime() - Date.parse(bornAt) < breastfed * 86_400_000;
  return isFed ? { bornAt } : null;
}
