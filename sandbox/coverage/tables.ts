import type { AgreementStatus, Tariff } from '../../contract/coverage/agreements';
import type { CoverageCheckResult } from '../../contract/coverage/checks';
import type { EmployeeStatus } from '../../contract/coverage/employers';
import type { InvoiceStatus } from '../../contract/coverage/invoices';
import type { EnrolmentStage, MembershipForm, MembershipStatus } from '../../contract/coverage/memberships';
import type { ComplaintStatus, ExternalCoverageKind } from '../../contract/coverage/my_coverage';
import type { PremiumPeriod, PublishedCoverage, ServiceCategory } from '../../contract/coverage/plans';
import { Table } from '../engine/table';
import type { ReviewedLine, Shares } from './reckoning';

/** All plans are in dollars, and so is everything that is paid under them. */

/**
 * What an insurer or mutual offers. Its terms never change, so that whoever has joined keeps them: other terms are
 * another plan.
 */
export interface InsurancePlan {
  id: string;
  organisationId: string;
  name: string;
  description: string | null;
  premiumMinor: number;
  period: PremiumPeriod;
  waitingDays: number;
  maxDependants: number;
  paymentTerms: string | null;
  coverage: (PublishedCoverage & { excluded: boolean })[];
  exclusions: string | null;
  renewalTerms: string | null;
  /** Stands in the catalogue. */
  active: boolean;
  createdAt: string;
}

/** From a calendar day on, and no longer on the second one; it goes on as long as there is none. */
export interface Pause {
  from: string;
  until: string | null;
}

export interface Membership {
  id: string;
  organisationId: string;
  /** Unknown for a member of long standing whose organisation offers no plan here. */
  planId: string | null;
  patientId: string;
  memberNumber: string;
  /** Of the contract, which exists from the day of activation. */
  policyNumber: string | null;
  /** She was a member before Tuvela: she doesn't wait again. */
  isExisting: boolean;
  form: MembershipForm | null;
  status: MembershipStatus;
  stage: EnrolmentStage;
  /** The day of activation. */
  startDate: string | null;
  /** The first day on which care is paid. */
  paidFrom: string | null;
  /** The last day that is covered. */
  endDate: string | null;
  /** Spans between that aren't covered: suspended, or ended before she came back. */
  pauses: Pause[];
  /** What the code of the card says; only an active membership has one. */
  cardToken: string | null;
  /** The most that is paid in a year, by category. */
  ceilings: Partial<Record<ServiceCategory, number>>;
  createdAt: string;
}

/** What became of a membership, the oldest first. */
export interface EnrolmentEvent {
  id: string;
  membershipId: string;
  stage: EnrolmentStage;
  note: string | null;
  at: string;
}

/** A member of long standing, as her organisation has told Tuvela. */
export interface KnownMember {
  id: string;
  organisationId: string;
  memberNumber: string;
  planId: string;
}

export interface InsuredDependant {
  id: string;
  membershipId: string;
  name: string;
  relationship: string;
  status: string;
}

/** Money that a member asks back. */
export interface InsuranceClaim {
  id: string;
  membershipId: string;
  category: ServiceCategory;
  description: string;
  serviceDate: string;
  claimedMinor: number;
  approvedMinor: number | null;
  status: 'submitted' | 'under_review' | 'approved' | 'partially_approved' | 'rejected' | 'paid';
  createdAt: string;
}

/** That an organisation will pay a care which it has to approve beforehand. */
export interface PriorAuthorisation {
  id: string;
  membershipId: string;
  category: ServiceCategory;
  providerId: string;
  status: string;
  validUntil: string | null;
  createdAt: string;
}

/** What a provider has asked about a member's coverage, and what it was told. */
export interface CoverageCheck {
  id: string;
  /** Stands on the invoice that follows. */
  reference: string;
  providerId: string;
  /** None for a card that nobody has. */
  membershipId: string | null;
  category: ServiceCategory;
  serviceDate: string;
  result: CoverageCheckResult['result'];
  createdAt: string;
}

/** What a provider charges for a member. */
export interface ProviderInvoice {
  id: string;
  membershipId: string;
  providerId: string;
  /** The provider's own, or one that was drawn for it. */
  number: string;
  checkReference: string;
  status: InvoiceStatus;
  lines: InvoiceLine[];
  /** The last day on which it is paid in time. */
  dueOn: string | null;
  decisionNote: string | null;
  payments: { paidOn: string; amountMinor: number; reference: string }[];
  /** The oldest first; `by` is who has done it. */
  events: { at: string; status: InvoiceStatus; by: string | null; note: string | null }[];
  createdAt: string;
}

export interface InvoiceLine extends ReviewedLine, Shares {
  id: string;
  label: string;
  code: string;
  quantity: number;
  unitPriceMinor: number;
  note: string | null;
}

/** Between an insurer and a provider that it pays directly. */
export interface CoverageAgreement {
  id: string;
  insurerId: string;
  providerId: string;
  /** It has signed by proposing. */
  proposedBy: string;
  status: AgreementStatus;
  services: string[];
  tariffs: Tariff[];
  preauthorisationRules: string;
  billingTerms: string;
  invoiceDeadlineDays: number | null;
  paymentTermsDays: number | null;
  disputeProcedure: string;
  renewalTerms: string;
  /** The day on which the other party has signed; before that, the one of the proposal. */
  startsOn: string;
  endsOn: string | null;
  /** When it was suspended, and again in force from `until` on. */
  pauses: Pause[];
  endReason: string | null;
  events: { at: string; action: AgreementStatus; by: string | null }[];
}

export interface CoverageComplaint {
  id: string;
  membershipId: string;
  subject: string;
  message: string;
  status: ComplaintStatus;
  answer: string | null;
  /** When its last answer has ended it. */
  closedAt?: string;
  /** When the insurer has last written; a member who doesn't come back to it has her answer. */
  answeredAt?: string;
  createdAt: string;
}

/** What somebody has told of a mutual or insurer that isn't on Tuvela. */
export interface ExternalCoverage {
  id: string;
  patientId: string;
  kind: ExternalCoverageKind;
  name: string;
  memberNumber: string | null;
  validUntil: string | null;
}

/** A company whose employees an insurer covers. */
export interface EmployerProgramme {
  id: string;
  organisationId: string;
  employerName: string;
  premiumTerms: string;
  /** Who looks after it in the company. */
  managerUserId: string | null;
  status: 'ACTIVE';
  createdAt: string;
}

export interface ProgrammeEmployee {
  id: string;
  programmeId: string;
  /** The company's own number of her. */
  ref: string;
  fullName: string;
  dependants: number;
  status: EmployeeStatus;
  /** Calendar days: her care counts from the first to the second. */
  addedOn: string;
  leftOn: string | null;
  /** As the insurer knows her; else she is found by what she has told when she joined. */
  membershipId: string | null;
}

export const createCoverageTables = () => ({
  insurancePlans: new Table<InsurancePlan>(),
  insuranceMemberships: new Table<Membership>(),
  enrolmentEvents: new Table<EnrolmentEvent>(),
  knownInsuranceMembers: new Table<KnownMember>(),
  insuredDependants: new Table<InsuredDependant>(),
  insuranceClaims: new Table<InsuranceClaim>(),
  priorAuthorisations: new Table<PriorAuthorisation>(),
  coverageChecks: new Table<CoverageCheck>(),
  providerInvoices: new Table<ProviderInvoice>(),
  coverageAgreements: new Table<CoverageAgreement>(),
  coverageComplaints: new Table<CoverageComplaint>(),
  externalCoverages: new Table<ExternalCoverage>(),
  employerProgrammes: new Table<EmployerProgramme>(),
  programmeEmployees: new Table<ProgrammeEmployee>(),
});
