import { randomInt } from 'node:crypto';
import type { CoverageCheckProcedures, CoverageResult } from '../../contract/coverage/checks';
import { planCurrency } from '../../contract/coverage/plans';
import type { Implementation } from '../engine/implementation';
import { plainCode } from '../engine/paper_code';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { agreementOn, isCoveredOn, termsOf } from './cover';
import { isInsurer, mustSpeakFor } from './organisations';
import { reckonShares } from './reckoning';
import type { CoverageCheck, Membership } from './tables';

type Asked = Pick<CoverageCheck, 'providerId' | 'category' | 'serviceDate'>;

/** Whoever never was a member has no number; two insurers may have given the same one. */
function membershipsOf({ insuranceMemberships }: Tables, card: string): Readonly<Membership>[] {
  const scanned = insuranceMemberships.where(({ cardToken }) => cardToken === card);
  if (scanned.length > 0) return scanned;
  const typed = plainCode(card);
  const numbered = insuranceMemberships.where(({ memberNumber }) => plainCode(memberNumber) === typed);
  const begun = numbered.filter(({ startDate }) => startDate !== null);
  const active = begun.filter(({ status }) => status === 'ACTIVE');
  return [active, begun].find(({ length }) => length > 0) ?? numbered.slice(-1);
}

/** The verdict, and why a care isn't paid. */
function judge(
  { tables, clock }: World,
  membership: Membership,
  { providerId, category, serviceDate }: Asked,
): [CoverageResult, reason?: string | null] {
  const { id, planId, organisationId, paidFrom } = membership;
  if (!isCoveredOn(membership, serviceDate)) return ['NOT_ACTIVE'];
  // Nobody could decide on an invoice to an insurer that was suspended.
  const isApproved = tables.organisations.get(organisationId)?.status === 'VERIFIED';
  if (!isApproved || !agreementOn(tables, organisationId, providerId, serviceDate))
    return ['PROVIDER_NOT_IN_NETWORK'];
  const plan = tables.insurancePlans.get(planId);
  if (!plan) return ['INFO_REQUIRED'];
  const line = plan.coverage.find((each) => each.category === category);
  if (!line || line.excluded) return ['EXCLUDED', 'Cette offre ne couvre pas ce soin.'];
  if (paidFrom !== null && serviceDate < paidFrom)
    return ['EXCLUDED', `Délai de carence jusqu'au ${paidFrom.split('-').reverse().join('/')}`];
  const isAuthorised = tables.priorAuthorisations.find(
    (each) =>
      each.membershipId === id &&
      each.providerId === providerId &&
      each.category === category &&
      each.status === 'APPROVED' &&
      clock.dayOf(each.createdAt) <= serviceDate &&
      (each.validUntil === null || serviceDate <= each.validUntil),
  );
  return [line.preauthorization && !isAuthorised ? 'PREAUTH_REQUIRED' : 'ACTIVE_ELIGIBLE'];
}

const unknown = {
  member_id: null,
  beneficiary: null,
  birth_year: null,
  insurer: null,
  policy_number: null,
  valid_from: null,
  valid_until: null,
  coverage_percent: null,
  exclusion_note: null,
  currency: null,
  estimate: null,
};

export const checkProcedures: Implementation<CoverageCheckProcedures> = {
  verify_beneficiary(params, caller, tables, world) {
    const { p_provider_org: providerId, p_category: category, p_service_date: serviceDate } = params;
    caller.must(!isInsurer(mustSpeakFor(caller, tables, providerId)));
    const { clock } = world;
    const found = membershipsOf(tables, params.p_card.trim());
    const [membership] = found.length === 1 ? found : [];
    const asked = { providerId, category, serviceDate };
    const none: [CoverageResult | 'UNKNOWN', null] = [found.length > 1 ? 'INFO_REQUIRED' : 'UNKNOWN', null];
    const [result, exclusionNote = null] = membership ? judge(world, membership, asked) : none;
    const reference = `VC-${clock.today().replaceAll('-', '')}-${randomInt(100_000, 1_000_000)}`;
    tables.coverageChecks.insert({
      ...asked,
      reference,
      membershipId: membership?.id ?? null,
      result,
      createdAt: clock.now(),
    });
    if (!membership) return { ...unknown, result, reference };

    const { patientId, organisationId, planId } = membership;
    const { fullName, dateOfBirth } = tables.patients.mustGet(patientId);
    const terms = termsOf(tables, membership);
    const billedMinor = params.p_amount_minor;
    const isOpen = result !== 'NOT_ACTIVE' && result !== 'PROVIDER_NOT_IN_NETWORK' && planId !== null;
    const [shares] =
      billedMinor === null || !isOpen
        ? []
        : reckonShares(
            [{ category, serviceDate, billedMinor, status: 'ACCEPTED', acceptedMinor: null }],
            terms,
          );
    return {
      result,
      reference,
      member_id: membership.id,
      beneficiary: fullName,
      birth_year: Number(dateOfBirth.slice(0, 4)),
      insurer: tables.organisations.mustGet(organisationId).legalName,
      policy_number: membership.policyNumber,
      valid_from: membership.startDate,
      valid_until: membership.endDate,
      coverage_percent: isOpen ? terms.percentOn(category, serviceDate) : null,
      exclusion_note: exclusionNote,
      currency: planCurrency,
      estimate: shares
        ? { covered_amount_minor: shares.insurerMinor, patient_share_minor: shares.patientMinor }
        : null,
    };
  },
};
