import type {
  CoverageReportProcedures,
  CoverageReportRow,
  CoverageShareRow,
} from '../../contract/coverage/report';
import { addDays } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { inWrittenOrder } from '../engine/rest/stored_value';
import type { World } from '../engine/world';
import {
  averageDelay,
  type BilledCare,
  billedCare,
  byCategory,
  owedOn,
  partsOf,
  sumOf,
  unpaidAging,
} from './billed_care';
import { isAgreedOn, isCoveredOn } from './cover';
import { isInsurer, mustSpeakFor } from './organisations';

interface Period {
  from: string;
  to: string;
}

type Figures = Omit<CoverageReportRow, 'role' | 'period' | 'generated_at'>;

const isIn = ({ from, to }: Period, day: string): boolean => from <= day && day <= to;

const noPart: CoverageShareRow = {
  provider: null,
  insurer: null,
  category: null,
  insurer_minor: null,
  billed_minor: null,
};

/** What both sides say alike of the invoices between them. */
function figuresOf(all: readonly BilledCare[], period: Period) {
  const sent = all.filter(({ submittedOn }) => isIn(period, submittedOn));
  const paid = all.flatMap(({ decidedOn, submittedOn, payments }) =>
    payments
      .filter(({ paidOn }) => isIn(period, paidOn))
      .map((payment) => ({ ...payment, decidedOn: decidedOn ?? submittedOn })),
  );
  return {
    sent,
    contested: sent.filter((care) => care.statusOn(period.to) === 'CONTESTED').length,
    amounts: {
      billed_minor: sumOf(sent, 'billedMinor'),
      recognized_minor: sumOf(sent, 'recognisedMinor'),
      insurer_share_minor: sumOf(sent, 'insurerMinor'),
      paid_minor: paid.reduce((total, { amountMinor }) => total + amountMinor, 0),
    },
    owed: all.reduce((total, care) => total + owedOn(care, period.to), 0),
    delays: {
      avg_decision_days: averageDelay(
        sent.flatMap(({ submittedOn, decidedOn }) =>
          decidedOn !== null && decidedOn <= period.to ? [[submittedOn, decidedOn]] : [],
        ),
      ),
      avg_payment_days: averageDelay(paid.map(({ decidedOn, paidOn }) => [decidedOn, paidOn])),
    },
    unpaid_aging: unpaidAging(all, period.to),
  };
}

function insurerFigures(world: World, insurerId: string, period: Period): Figures {
  const { tables, clock } = world;
  const { to } = period;
  const isDuring = (instant: string) => isIn(period, clock.dayOf(instant));
  const memberships = tables.insuranceMemberships.where(({ organisationId }) => organisationId === insurerId);
  const ids = new Set(memberships.map(({ id }) => id));
  const isOwn = ({ membershipId }: { membershipId: string }) => ids.has(membershipId);
  const active = memberships.filter((membership) => isCoveredOn(membership, to));
  const refused = tables.enrolmentEvents.where((each) => isOwn(each) && each.stage === 'REFUSED');
  const authorisations = tables.priorAuthorisations.where(isOwn);
  const asked = authorisations.filter(({ createdAt }) => isDuring(createdAt));
  const own = billedCare(world).filter((care) => care.insurerId === insurerId);
  const { sent, contested, amounts, owed, delays, unpaid_aging } = figuresOf(own, period);
  const nameOf = (id: string) => tables.organisations.mustGet(id).legalName;
  return {
    owed_to_providers_minor: owed,
    members_active: active.length,
    enrollments_new: memberships.filter(({ createdAt }) => isDuring(createdAt)).length,
    enrollments_refused: refused.filter(({ at }) => isDuring(at)).length,
    expiring_30_days: active.filter(({ endDate }) => endDate !== null && endDate <= addDays(to, 30)).length,
    preauth_received: asked.length,
    preauth_pending: authorisations.filter(
      ({ status, createdAt }) => status === 'PENDING' && clock.dayOf(createdAt) <= to,
    ).length,
    preauth_approved: asked.filter(({ status }) => status === 'APPROVED').length,
    invoices_received: sent.length,
    invoices_contested: contested,
    ...amounts,
    ...delays,
    complaints_open: tables.coverageComplaints.where(
      (complaint) =>
        isOwn(complaint) &&
        clock.dayOf(complaint.createdAt) <= to &&
        (complaint.closedAt
          ? clock.dayOf(complaint.closedAt) > to
          : complaint.status === 'OPEN' || complaint.status === 'IN_PROGRESS'),
    ).length,
    agreements_active: tables.coverageAgreements.where(
      (agreement) => agreement.insurerId === insurerId && isAgreedOn(agreement, to),
    ).length,
    unpaid_aging,
    by_provider: partsOf(sent.map((care) => [care.providerId, sumOf([care], 'insurerMinor')])).map(
      ([id, insurer_minor]) => ({ ...noPart, provider: nameOf(id), insurer_minor }),
    ),
    by_category: byCategory(sent, 'insurerMinor').map(([category, insurer_minor]) => ({
      ...noPart,
      category,
      insurer_minor,
    })),
    by_insurer: null,
  };
}

function providerFigures(world: World, providerId: string, period: Period): Figures {
  const { tables, clock } = world;
  const checks = tables.coverageChecks.where(
    (check) => check.providerId === providerId && isIn(period, clock.dayOf(check.createdAt)),
  );
  const checked = checks.flatMap(
    ({ membershipId }) => tables.insuranceMemberships.get(membershipId)?.patientId ?? [],
  );
  const own = billedCare(world).filter((care) => care.providerId === providerId);
  const { sent, contested, amounts, owed, delays, unpaid_aging } = figuresOf(own, period);
  return {
    owed_minor: owed,
    verifications: checks.length,
    verified_patients: new Set(checked).size,
    invoices_submitted: sent.length,
    invoices_contested: contested,
    ...amounts,
    ...delays,
    agreements_active: tables.coverageAgreements.where(
      (agreement) => agreement.providerId === providerId && isAgreedOn(agreement, period.to),
    ).length,
    unpaid_aging,
    by_provider: null,
    by_category: byCategory(sent, 'billedMinor').map(([category, billed_minor]) => ({
      ...noPart,
      category,
      billed_minor,
    })),
    by_insurer: partsOf(sent.map((care) => [care.insurerId, sumOf([care], 'billedMinor')])).map(
      ([id, billed_minor]) => ({
        ...noPart,
        insurer: tables.organisations.mustGet(id).legalName,
        billed_minor,
      }),
    ),
  };
}

export const coverageReportProcedures: Implementation<CoverageReportProcedures> = {
  coverage_report({ p_org, p_from: from, p_to: to }, caller, tables, world) {
    const forInsurer = isInsurer(mustSpeakFor(caller, tables, p_org));
    if (from > to) throw new Refusal('FIELDS_MISSING');
    const period = { from, to };
    return inWrittenOrder({
      role: forInsurer ? 'INSURER' : 'PROVIDER',
      period,
      generated_at: world.clock.now(),
      ...(forInsurer ? insurerFigures(world, p_org, period) : providerFigures(world, p_org, period)),
    });
  },
};
