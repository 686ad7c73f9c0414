import type { ServiceCategory } from '../../contract/coverage/plans';
import type { Clock } from '../engine/clock';
import type { Tables } from '../tables';
import type { Terms } from './reckoning';
import type { CoverageAgreement, Membership, ProviderInvoice } from './tables';

/** The first and the last day count; a suspended membership pays nothing from that day on. */
export function isCoveredOn(tables: Tables, clock: Clock, membership: Membership, day: string): boolean {
  const { id, startDate, endDate, status } = membership;
  if (startDate === null || day < startDate || (endDate !== null && day > endDate)) return false;
  const suspension = tables.enrolmentEvents
    .where(({ membershipId, stage }) => membershipId === id && stage === 'SUSPENDED')
    .at(-1);
  return status !== 'SUSPENDED' || (suspension !== undefined && day < clock.dayOf(suspension.at));
}

/** Whether both had signed, and neither had suspended it on that day; the first and the last one count. */
export const isAgreedOn = ({ startsOn, endsOn, status, pauses }: CoverageAgreement, day: string): boolean =>
  status !== 'PROPOSED' &&
  status !== 'REJECTED' &&
  startsOn <= day &&
  (endsOn === null || day <= endsOn) &&
  !pauses.some(({ from, until }) => from <= day && (until === null || day < until));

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
export function termsOf(tables: Tables, clock: Clock, membership: Membership): Terms {
  const { id, planId, paidFrom, ceilings } = membership;
  const plan = tables.insurancePlans.get(planId);
  return {
    percentOn(category, day) {
      const line = plan?.coverage.find((each) => each.category === category && !each.excluded);
      const isPaid = isCoveredOn(tables, clock, membership, day) && paidFrom !== null && day >= paidFrom;
      return line && isPaid ? line.percent : 0;
    },
    leftIn(category, year) {
      const ceiling = ceilings[category];
      return ceiling === undefined ? null : Math.max(0, ceiling - consumedIn(tables, id, category, year));
    },
  };
}
