import type { SubscriptionStatus } from '../../../contract/payments';
import { localNow } from '../../core/state/server_clock';
import { parseDateText } from '../../core/text/dates';
import { vocabulary } from '../../core/text/vocabulary';
import type { Wording } from '../../core/text/wording';

export const { label: subscriptionStatusLabel, tone: subscriptionStatusTone } =
  vocabulary<SubscriptionStatus>(
    {
      ACTIVE: ['Actif', 'Active', 'grey'],
      PENDING_PAYMENT: ['En attente de paiement', 'Awaiting payment', 'orange'],
      PAST_DUE: ['Échu (délai de grâce)', 'Past due (grace period)', 'red'],
      EXPIRED: ['Expiré', 'Expired', 'red'],
    },
    ['Annulé', 'Cancelled', 'grey'],
  );

const msPerDay = 86_400_000;
const longestNotice = 7;

/** Warns of the end of what has been paid, within its last days. */
export function expiryWarning(periodEnd: string | null, now = localNow()): Wording | null {
  const end = parseDateText(periodEnd);
  const days = end ? Math.floor((end.getTime() - now.getTime()) / msPerDay) : -1;
  if (days < 0 || days > longestNotice) return null;
  if (days === 0) return ["Expire aujourd'hui", 'Expires today'];
  if (days === 1) return ['Expire demain', 'Expires tomorrow'];
  return [`Expire dans ${days} jours`, `Expires in ${days} days`];
}
