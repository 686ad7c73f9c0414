import type { OncologyContentItem, OncologyContentKind } from '../../../contract/oncology/content';
import { aboutNamedPatient } from '../../core/account/active_patient';
import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const hub = lazyPage(async () => (await import('./oncology_hub_page')).OncologyHubPage);
const pending = lazyPage(async () => (await import('./oncology_pending_page')).OncologyPendingPage);
const library = lazyPage(async () => (await import('./content/content_library_page')).ContentLibraryPage);
const sheet = lazyPage(async () => (await import('./content/content_sheet_page')).ContentSheetPage);
const questionnaires = lazyPage(
  async () => (await import('./questionnaires/risk_assessment_list_page')).RiskAssessmentListPage,
);
const consultation = lazyPage(
  async () => (await import('./network/specialist_consultation_page')).SpecialistConsultationPage,
);
const specialists = lazyPage(
  async () => (await import('./network/oncology_specialists_page')).OncologySpecialistsPage,
);
const exams = lazyPage(async () => (await import('./network/exam_centres_page')).ExamCentresPage);
const network = lazyPage(async () => (await import('./network/oncology_network_page')).OncologyNetworkPage);
const record = lazyPage(async () => (await import('./record/oncology_record_page')).OncologyRecordPage);
const treatment = lazyPage(
  async () => (await import('./record/treatment_follow_up_page')).TreatmentFollowUpPage,
);
const support = lazyPage(async () => (await import('./support/oncology_support_page')).OncologySupportPage);

export const oncologyRoutes: Route[] = [
  route('/oncology', ({ query }) => aboutNamedPatient(query, hub({}))),
  route(
    '/oncology/education',
    ({ query }) => aboutNamedPatient(query, library({ kind: 'EDUCATION' })),
    '/oncology',
  ),
  route(
    '/oncology/prevention',
    ({ query }) => aboutNamedPatient(query, library({ kind: 'PREVENTION' })),
    '/oncology',
  ),
  route(
    '/oncology/screening',
    ({ query }) => aboutNamedPatient(query, library({ kind: 'SCREENING' })),
    '/oncology',
  ),
  route(
    '/oncology/content',
    ({ query, extra }) =>
      aboutNamedPatient(
        query,
        sheet({
          kind: (query.get('kind') ?? 'EDUCATION') as OncologyContentKind,
          id: query.get('id') ?? '',
          item: (extra as OncologyContentItem | undefined) ?? null,
        }),
      ),
    '/oncology',
  ),
  route('/oncology/assess', ({ query }) => aboutNamedPatient(query, questionnaires({})), '/oncology'),
  route('/oncology/consult', ({ query }) => aboutNamedPatient(query, consultation({})), '/oncology'),
  route(
    '/oncology/specialists',
    ({ query, extra }) =>
      aboutNamedPatient(
        query,
        specialists({
          code: query.get('code') ?? '',
          name: (extra as { name: string } | undefined)?.name ?? null,
        }),
      ),
    '/oncology/consult',
  ),
  route('/oncology/record', ({ query }) => aboutNamedPatient(query, record({})), '/oncology'),
  route('/oncology/treatment', ({ query }) => aboutNamedPatient(query, treatment({})), '/oncology'),
  route('/oncology/exams', ({ query }) => aboutNamedPatient(query, exams({})), '/oncology'),
  route(
    '/oncology/support',
    ({ query }) => aboutNamedPatient(query, support({ startsAtRequests: query.get('tab') === 'requests' })),
    '/oncology',
  ),
  route('/oncology/network', ({ query }) => aboutNamedPatient(query, network({})), '/oncology'),
  route(
    '/oncology/pending',
    ({ extra }) => pending({ title: typeof extra === 'string' ? extra : null }),
    '/oncology',
  ),
];
