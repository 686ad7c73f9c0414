import type { ServiceCategory } from '../../contract/coverage/plans';
import type { Tables } from '../tables';
import type { Terms } from './reckoning';
import type { CoverageAgreement, Membership, Pause, ProviderInvoice } from './tables';

const isPaused = (pauses: readonly Pause[], day: string): boolean =>
  pauses.some(({ from, until }) => from <= day && (until === null || day < until));

/** The first and the last day count. */
export const isCoveredOn = ({ startDate, endDate, pauses }: Membership, day: string): boolean =>
  startDate !== null && startDate <= day && (endDate === null || day <= endDate) && !isPaused(pauses, day);

/** Whether both had signed, and neither had suspended it on that day; the first and the last one count. */
export const isAgreedOn = ({ startsOn, endsOn, status, pauses }: CoverageAgreement, day: string): boolean =>
  status !== 'PROPOSED' &&
  status !== 'REJECTED' &&
  startsOn <= day &&
  (endsOn === null || day <= endsOn) &&
  !isPaused(pauses, day);

/** Under which a provider is paid for care on that day. */
export const agreementOn = (
  { coverageAgreements }: Tables,
  insurerId: string,
  providerId: string,
  day: string,
): Readonly<CoverageAgreement> | undefined =>
  coverageAgreements
    .where((each) => each.insurerId === insurerId && each.providerId === providerId && isAgreedOn(each, day))
    .at(-1);

const reviewed: readonly ProviderInvoice['status'][] = [
  'AWAITING_PAYMENT',
  'PARTIALLY_PAID',
  'PAID',
  'CLOSED',
];

const grantedStatuses: readonly string[] = ['approved', 'partially_approved', 'paid'];

/** What has been granted of a year's care of one kind, to facilities and to the member herself. */
export function consumedIn(
  { insuranceClaims, providerInvoices }: Tables,
  membershipId: string,
  category: ServiceCategory,
  year: string,
): number {
  const isOfYear = (each: { category: ServiceCategory; serviceDate: string }) =>
    each.category === category && each.serviceDate.startsWith(year);
  const claimed = insuranceClaims
    .where((claim) => claim.membershipId === membershipId && grantedStatuses.includes(claim.status))
    .filter(isOfYear)
    .map(({ approvedMinor }) => approvedMinor);
  const billed = providerInvoices
    .where((invoice) => invoice.membershipId === membershipId && reviewed.includes(invoice.status))
    .flatMap(({ lines }) => lines.filter(isOfYear))
    .map(({ insurerMinor }) => insurerMinor);
  return [...claimed, ...billed].reduce<number>((total, amount) => total + (amount ?? 0), 0);
}

/** How a membership pays: by its plan, its waiting time and its ceilings. */
export function termsOf(tables: Tables, membership: Membership): Terms {
  const { id, planId, paidFrom, ceilings } = membership;
  const plan = tables.insurancePlans.get(planId);
  return {
    percentOn(category, day) {
      const line = plan?.coverage.find((each) => each.category === category && !each.excluded);
      const isPaid = isCoveredOn(membership, day) && paidFrom !== null && day >= paidFrom;
      return line && isPaid ? line.percent : 0;
    },
    leftIn(category, year) {
      const ceiling = ceilings[category];
      return ceiling === undefined ? null : Math.max(0, ceiling - consumedIn(tables, id, category, year));
    },
  };
}
