import type { MyCoverageProcedures } from '../../contract/coverage/my_coverage';
import { planCurrency } from '../../contract/coverage/plans';
import { shortestText } from '../../contract/written_texts';
import { putFirst } from '../../src/core/state/put_first';
import { notifyManagers } from '../account/managers';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { ownRecord } from '../permissions/own_record';
import type { Tables } from '../tables';
import { consumedIn, isAgreedOn } from './cover';
import { totalOf } from './reckoning';
import type { InvoiceLine, Membership, ProviderInvoice } from './tables';

/** Everything but what was withdrawn before it began; what is in force stands first. */
function cardsOf({ insuranceMemberships }: Tables, patientId: string): Readonly<Membership>[] {
  const own = insuranceMemberships
    .where((each) => each.patientId === patientId && each.status !== 'CANCELLED')
    .reverse();
  return putFirst(own, ({ status }) => status === 'ACTIVE');
}

/** What was refused and stands in another invoice too is owed with that one only: with the later, or the one accepted. */
const isBilledAgain = ({ providerInvoices }: Tables, invoice: ProviderInvoice, line: InvoiceLine): boolean =>
  line.status === 'REFUSED' &&
  providerInvoices.find(
    (other) =>
      other.id !== invoice.id &&
      other.membershipId === invoice.membershipId &&
      other.providerId === invoice.providerId &&
      other.status !== 'DRAFT' &&
      other.lines.some(
        ({ category, serviceDate, label, status }) =>
          (other.createdAt > invoice.createdAt || status !== 'REFUSED') &&
          category === line.category &&
          serviceDate === line.serviceDate &&
          // Whoever bills once more may say more of it.
          label.toLowerCase().includes(line.label.toLowerCase()),
      ),
  ) !== undefined;

/** Who pays what. Of an invoice that the insurer sends back nobody knows whether the care will be billed again. */
function sharesOf(tables: Tables, invoice: ProviderInvoice) {
  if (invoice.status === 'REJECTED') return { insurer_minor: null, patient_minor: null };
  const owed = invoice.lines.filter((line) => !isBilledAgain(tables, invoice, line));
  return {
    insurer_minor: totalOf(invoice.lines.map(({ insurerMinor }) => insurerMinor)),
    patient_minor: totalOf(owed.map(({ patientMinor }) => patientMinor)),
  };
}

export const myCoverageProcedures: Implementation<MyCoverageProcedures> = {
  my_coverage_cards(_params, caller, tables) {
    const { id: patientId, fullName } = ownRecord(caller, tables);
    return cardsOf(tables, patientId).map((membership) => ({
      member_id: membership.id,
      status: membership.status,
      insurer: tables.organisations.mustGet(membership.organisationId).legalName,
      beneficiary: fullName,
      member_number: membership.memberNumber,
      policy_number: membership.policyNumber,
      stage: membership.stage,
      start_date: membership.startDate,
      end_date: membership.endDate,
      card_token: membership.status === 'ACTIVE' ? membership.cardToken : null,
    }));
  },

  my_coverage_overview(_params, caller, tables, { clock }) {
    const { id: patientId } = ownRecord(caller, tables);
    const nameOf = (organisationId: string) => tables.organisations.mustGet(organisationId).legalName;
    return cardsOf(tables, patientId).map(({ id, planId, ceilings }) => {
      const plan = tables.insurancePlans.get(planId);
      const ofThis = ({ membershipId }: { membershipId: string }) => membershipId === id;
      return {
        member_id: id,
        ceilings: (plan?.coverage ?? []).map(({ category, percent, excluded }) => ({
          category,
          coverage_percent: excluded ? 0 : percent,
          annual_ceiling_minor: ceilings[category] ?? null,
          consumed_minor: consumedIn(tables, id, category, clock.today().slice(0, 4)),
        })),
        offer_version: plan
          ? {
              version_no: 1,
              effective_from: clock.dayOf(plan.createdAt),
              terms: { exclusions: plan.exclusions, renewal_terms: plan.renewalTerms },
            }
          : null,
        events: tables.enrolmentEvents.where(ofThis).map(({ stage, at, note }) => ({ stage, at, note })),
        dependants: tables.insuredDependants
          .where(ofThis)
          .map(({ name, relationship, status }) => ({ name, relationship, status })),
        preauthorizations: tables.priorAuthorisations
          .where(ofThis)
          .map(({ category, status, providerId, createdAt, validUntil }) => ({
            category,
            status,
            provider: nameOf(providerId),
            created_at: createdAt,
            valid_until: validUntil,
          })),
        invoices: tables.providerInvoices
          .where((invoice) => ofThis(invoice) && invoice.status !== 'DRAFT')
          .reverse()
          .map((invoice) => ({
            provider: nameOf(invoice.providerId),
            service_from: invoice.lines.map(({ serviceDate }) => serviceDate).sort()[0] ?? '',
            billed_minor: invoice.lines.reduce((total, { billedMinor }) => total + billedMinor, 0),
            ...sharesOf(tables, invoice),
            currency: planCurrency,
            status: invoice.status,
          })),
        complaints: tables.coverageComplaints
          .where(ofThis)
          .map(({ subject, status, answer }) => ({ subject, status, answer })),
      };
    });
  },

  partner_facilities({ p_member }, caller, tables, { clock }) {
    const { patientId, organisationId } = tables.insuranceMemberships.mustGet(p_member);
    caller.mustActFor(patientId);
    return tables.coverageAgreements
      .where((each) => each.insurerId === organisationId && isAgreedOn(each, clock.today()))
      .map(({ providerId, services }) => {
        const { legalName, type, address, phone } = tables.organisations.mustGet(providerId);
        return { name: legalName, type, address, phone, services };
      });
  },

  submit_coverage_complaint({ p_member, p_subject, p_message }, caller, tables, world) {
    const { patientId, organisationId } = tables.insuranceMemberships.mustGet(p_member);
    caller.mustActFor(patientId);
    const [subject, message] = [p_subject.trim(), p_message.trim()];
    if (!subject || !message) throw new Refusal('FIELDS_MISSING');
    tables.coverageComplaints.insert({
      membershipId: p_member,
      subject,
      message,
      status: 'OPEN',
      answer: null,
      createdAt: world.clock.now(),
    });
    notifyManagers(world, organisationId, {
      category: 'COVERAGE_COMPLAINT',
      titleKey: 'notifCoverageComplaint',
    });
    return null;
  },

  my_external_coverages(_params, caller, tables) {
    const { id: own } = ownRecord(caller, tables);
    return tables.externalCoverages
      .where(({ patientId }) => patientId === own)
      .map(({ id, name, kind, memberNumber, validUntil }) => ({
        id,
        name,
        kind,
        member_number: memberNumber,
        valid_until: validUntil,
      }));
  },

  declare_external_coverage({ p_kind, p_name, p_member_number, p_valid_until }, caller, tables) {
    const { id: patientId } = ownRecord(caller, tables);
    if (p_name.trim().length < shortestText) throw new Refusal('INVALID_NAME');
    tables.externalCoverages.insert({
      patientId,
      kind: p_kind,
      name: p_name.trim(),
      memberNumber: p_member_number,
      validUntil: p_valid_until,
    });
    return null;
  },

  remove_external_coverage({ p_id }, caller, tables) {
    const coverage = tables.externalCoverages.get(p_id);
    // Her other phone has removed it already.
    if (!coverage) return null;
    caller.mustActFor(coverage.patientId);
    tables.externalCoverages.remove(p_id);
    return null;
  },
};
