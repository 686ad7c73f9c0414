import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { afterBirth } from '../../../../contract/measurements/limits';
import { serverNow } from '../../../core/state/server_clock';
import type { PregnancyForm } from './pregnancy_forms';

const isWithinDays = (days: number, instant: string | undefined): boolean =>
  instant !== undefined && serverNow().getTime() - Date.parse(instant) < days * 86_400_000;

export const isRecentBirth = (deliveredAt: string | undefined): boolean =>
  isWithinDays(afterBirth, deliveredAt);

/** What can be written about a pregnancy, by how it stands. */
export function formsFor(status: string | null): PregnancyForm[] {
  if (status === 'ONGOING') return ['prenatal', 'labour', 'delivery'];
  return status === 'DELIVERED' ? ['postnatal'] : [];
}

/** What is most likely written next, by the pregnancy that is followed now; "open" where a new one begins. */
export function nextForm(current: PregnancySummary | undefined): PregnancyForm {
  if (current?.status === 'ONGOING') {
    const isInLabour = current.labour?.some(({ observed_at }) => isWithinDays(1, observed_at));
    return isInLabour ? 'labour' : 'prenatal';
  }
  return isRecentBirth(current?.delivery?.delivered_at) ? 'postnatal' : 'open';
}
