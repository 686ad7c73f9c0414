import type { AgreementProcedures, AgreementStatus } from '../../contract/coverage/agreements';
import { shortestText } from '../../contract/written_texts';
import { putFirst } from '../../src/core/state/put_first';
import { notifyManagers } from '../account/managers';
import type { Caller } from '../engine/caller';
import type { Clock } from '../engine/clock';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { isAgreedOn } from './cover';
import { isInsurer, mustSpeakFor } from './organisations';
import type { CoverageAgreement } from './tables';

const isPartyTo = ({ insurerId, providerId }: CoverageAgreement, organisationId: string) =>
  insurerId === organisationId || providerId === organisationId;

const isDays = (days: number | null) => days === null || (Number.isInteger(days) && days >= 0);

/** The agreement, for somebody who speaks for one of its parties. */
function mustBePartyTo(caller: Caller, tables: Tables, agreementId: string, organisationId: string) {
  mustSpeakFor(caller, tables, organisationId);
  const agreement = tables.coverageAgreements.mustGet(agreementId);
  caller.must(isPartyTo(agreement, organisationId));
  return agreement;
}

function take(
  { tables, clock }: World,
  agreement: CoverageAgreement,
  changes: Partial<CoverageAgreement> & { status: AgreementStatus },
  by: string | null,
) {
  const event = { at: clock.now(), action: changes.status, by };
  tables.coverageAgreements.update(agreement.id, { ...changes, events: [...agreement.events, event] });
}

/** What somebody has just signed, stopped or proposed stands first, and so does what has just run out. */
const changedAt = ({ events, endsOn }: CoverageAgreement, clock: Clock): string =>
  [events.at(-1)?.at ?? '', endsOn !== null && endsOn < clock.today() ? `${endsOn}T24` : ''].sort().at(-1) ??
  '';

export const agreementProcedures: Implementation<AgreementProcedures> = {
  org_agreements({ p_org }, caller, tables, { clock }) {
    mustSpeakFor(caller, tables, p_org);
    const nameOf = (id: string) => tables.organisations.mustGet(id).legalName;
    const own = tables.coverageAgreements.where((agreement) => isPartyTo(agreement, p_org));
    own.sort((one, other) => changedAt(other, clock).localeCompare(changedAt(one, clock)));
    const waitsHere = ({ status, proposedBy }: CoverageAgreement) =>
      status === 'PROPOSED' && proposedBy !== p_org;
    return putFirst(own, waitsHere).map((agreement) => ({
      id: agreement.id,
      in_force: agreement.status === 'ACTIVE' && isAgreedOn(agreement, clock.today()),
      insurer: nameOf(agreement.insurerId),
      provider: nameOf(agreement.providerId),
      status: agreement.status,
      starts_on: agreement.startsOn,
      ends_on: agreement.endsOn,
      services: agreement.services,
      tariffs: agreement.tariffs,
      preauthorization_rules: agreement.preauthorisationRules || null,
      billing_terms: agreement.billingTerms || null,
      payment_terms_days: agreement.paymentTermsDays,
      dispute_procedure: agreement.disputeProcedure || null,
      end_reason: agreement.endReason,
      events: agreement.events.map(({ at, action, by }) => ({
        at,
        action,
        by: tables.profiles.get(by)?.fullName ?? null,
      })),
      awaiting_my_signature: waitsHere(agreement),
    }));
  },

  agreement_candidates({ p_org, p_query }, caller, tables) {
    const own = mustSpeakFor(caller, tables, p_org);
    const query = (p_query ?? '').trim().toLowerCase();
    return tables.organisations
      .where((each) => each.status === 'VERIFIED' && isInsurer(each) !== isInsurer(own))
      .filter(({ legalName }) => legalName.toLowerCase().includes(query))
      .map(({ id, legalName, type }) => ({ id, name: legalName, type }))
      .sort((one, other) => one.name.localeCompare(other.name));
  },

  propose_agreement({ p_from_org, p_other_org, p }, caller, tables, world) {
    const { clock } = world;
    const own = mustSpeakFor(caller, tables, p_from_org);
    const other = tables.organisations.mustGet(p_other_org);
    caller.must(isInsurer(own) !== isInsurer(other) && other.status === 'VERIFIED');
    const isSound =
      isDays(p.invoice_deadline_days) &&
      isDays(p.payment_terms_days) &&
      p.tariffs.every(({ price_minor }) => Number.isInteger(price_minor) && price_minor >= 0) &&
      (p.ends_on === '' || p.ends_on >= clock.today());
    if (!isSound) throw new Refusal('FIELDS_MISSING');
    const [insurer, provider] = isInsurer(own) ? [own, other] : [other, own];
    tables.coverageAgreements.insert({
      insurerId: insurer.id,
      providerId: provider.id,
      proposedBy: own.id,
      status: 'PROPOSED',
      services: p.services,
      tariffs: p.tariffs,
      preauthorisationRules: p.preauthorization_rules,
      billingTerms: p.billing_terms,
      invoiceDeadlineDays: p.invoice_deadline_days,
      paymentTermsDays: p.payment_terms_days,
      disputeProcedure: p.dispute_procedure,
      renewalTerms: p.renewal_terms,
      startsOn: clock.today(),
      endsOn: p.ends_on || null,
      pauses: [],
      endReason: null,
      events: [{ at: clock.now(), action: 'PROPOSED', by: caller.userId }],
    });
    const titleKey = 'notifAgreementProposed';
    notifyManagers(world, other.id, { category: 'COVERAGE_AGREEMENT', titleKey });
    return null;
  },

  sign_agreement({ p_agreement, p_org, p_accept, p_note }, caller, tables, world) {
    const agreement = mustBePartyTo(caller, tables, p_agreement, p_org);
    caller.must(agreement.proposedBy !== p_org);
    const status = p_accept ? 'ACTIVE' : 'REJECTED';
    // Its answer alone was lost.
    if (agreement.status === status) return null;
    if (agreement.status !== 'PROPOSED') throw new Refusal('ALREADY_DECIDED');
    const signed = { status, startsOn: world.clock.today() } as const;
    take(world, agreement, p_accept ? signed : { status, endReason: p_note }, caller.userId);
    const titleKey = p_accept ? 'notifAgreementSigned' : 'notifAgreementRejected';
    notifyManagers(world, agreement.proposedBy, { category: 'COVERAGE_AGREEMENT', titleKey });
    return null;
  },

  end_agreement({ p_agreement, p_org, p_status, p_reason }, caller, tables, world) {
    const agreement = mustBePartyTo(caller, tables, p_agreement, p_org);
    const { status, pauses, endsOn } = agreement;
    if (status === p_status) return null;
    if (status !== 'ACTIVE' && status !== 'SUSPENDED') throw new Refusal('ALREADY_DECIDED');
    if (p_reason.trim().length < shortestText) throw new Refusal('REASON_REQUIRED');
    const today = world.clock.today();
    const ended = pauses.map((pause) => ({ ...pause, until: pause.until ?? today }));
    const changes = {
      ACTIVE: { pauses: ended },
      SUSPENDED: { pauses: [...pauses, { from: today, until: null }] },
      // Care of the last day is still paid.
      TERMINATED: { endsOn: endsOn !== null && endsOn < today ? endsOn : today },
    }[p_status];
    take(world, agreement, { ...changes, status: p_status, endReason: p_reason }, caller.userId);
    return null;
  },
};
