import type { OncologyContentKind } from '../../contract/oncology/content';
import type { TreatmentPlanRow, TreatmentSessionRow } from '../../contract/oncology/record';
import type { SupportRequestStatus } from '../../contract/oncology/support';
import { Table } from '../engine/table';

/** A text in both languages. */
export type Words = readonly [french: string, english: string];

/** One piece of information. Nobody reads it before the medical committee has approved it. */
export interface OncologyContent {
  id: string;
  kind: OncologyContentKind;
  status: 'IN_REVIEW' | 'PUBLISHED';
  title: Words;
  summary: Words | null;
  body: Words | null;
  category: Words | null;
  cancerTypes: readonly Words[];
  campaign: { startsOn: string; endsOn: string; place: string | null } | null;
  source: { title: Words; url: Words } | null;
  authorName: string | null;
  validatedAt: string | null;
  reviewDue: string | null;
}

export interface OncologyFavourite {
  id: string;
  userId: string;
  contentId: string;
}

/** The guidance that somebody wanted to keep; of the others nothing remains. */
export interface RiskAssessment {
  id: string;
  patientId: string;
  contentId: string;
  title: string;
  message: string;
  createdAt: string;
}

/** A cancer as a doctor has established it. Nothing is ever deleted. */
export interface OncologySheet {
  id: string;
  patientId: string;
  status: 'ACTIVE' | 'ENTERED_IN_ERROR';
  cancerSite: string;
  histology: string;
  stageSystem: string;
  stage: string;
  notes: string;
  diagnosedOn: string | null;
  diagnosisId: string | null;
  recordedByUserId: string;
  createdAt: string;
}

export interface TreatmentPlan
  extends Pick<TreatmentPlanRow, 'id' | 'modality' | 'title' | 'status' | 'start_on' | 'end_on'> {
  patientId: string;
  description: string;
  authorUserId: string;
  createdAt: string;
}

export interface TreatmentSession extends Pick<TreatmentSessionRow, 'id' | 'scheduled_at' | 'status'> {
  planId: string;
  place: string;
  notes: string;
}

export interface SideEffectReport {
  id: string;
  patientId: string;
  planId: string | null;
  effects: Readonly<Record<string, number>>;
  note: string | null;
  /** How many alerts have reached somebody. */
  alerts: number;
  reportedAt: string;
}

export interface SupportOrganisation {
  id: string;
  status: 'IN_REVIEW' | 'VERIFIED';
  name: string;
  helpTypes: readonly string[];
  description: string;
  address: string;
  zoneCode: string;
  phone: string | null;
  email: string | null;
  website: string | null;
  takesRequests: boolean;
}

export interface SupportMember {
  id: string;
  organisationId: string;
  userId: string;
}

export interface SupportRequest {
  id: string;
  organisationId: string;
  patientId: string;
  helpType: string;
  phone: string;
  message: string | null;
  status: SupportRequestStatus;
  /** The organisation's last word. */
  responseNote: string | null;
  createdAt: string;
}

export const createOncologyTables = () => ({
  oncologyContents: new Table<OncologyContent>(),
  oncologyFavourites: new Table<OncologyFavourite>(),
  riskAssessments: new Table<RiskAssessment>(),
  oncologySheets: new Table<OncologySheet>(),
  treatmentPlans: new Table<TreatmentPlan>(),
  treatmentSessions: new Table<TreatmentSession>(),
  sideEffectReports: new Table<SideEffectReport>(),
  supportOrganisations: new Table<SupportOrganisation>(),
  supportMembers: new Table<SupportMember>(),
  supportRequests: new Table<SupportRequest>(),
});
