import type { OncologyContentItem, OncologyContentKind } from '../../../contract/oncology/content';
import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const hub = lazyPage(async () => (await import('./oncology_hub_page')).OncologyHubPage);
const pending = lazyPage(async () => (await import('./oncology_pending_page')).OncologyPendingPage);
const library = lazyPage(
  async () => (await import('./content/oncology_content_library_page')).OncologyContentLibraryPage,
);
const sheet = lazyPage(async () => (await import('./content/oncology_content_sheet')).OncologyContentSheet);
const questionnaires = lazyPage(
  async () => (await import('./questionnaires/risk_assessment_list_page')).RiskAssessmentListPage,
);
const consultation = lazyPage(
  async () => (await import('./network/specialist_consultation_screen')).SpecialistConsultationScreen,
);
const specialists = lazyPage(
  async () => (await import('./network/oncology_specialists_screen')).OncologySpecialistsScreen,
);
const exams = lazyPage(async () => (await import('./network/exam_centres_screen')).ExamCentresScreen);
const network = lazyPage(async () => (await import('./network/oncology_network_page')).OncologyNetworkPage);
const record = lazyPage(async () => (await import('./record/oncology_record_page')).OncologyRecordPage);
const treatment = lazyPage(
  async () => (await import('./record/treatment_follow_up_page')).TreatmentFollowUpPage,
);
const support = lazyPage(
  async () => (await import('./support/oncology_support_screen')).OncologySupportScreen,
);

export const oncologyRoutes: Route[] = [
  route('/oncology', () => hub({})),
  route('/oncology/education', () => library({ kind: 'EDUCATION' }), '/oncology'),
  route('/oncology/prevention', () => library({ kind: 'PREVENTION' }), '/oncology'),
  route('/oncology/screening', () => library({ kind: 'SCREENING' }), '/oncology'),
  route(
    '/oncology/content',
    ({ query, extra }) =>
      sheet({
        kind: (query.get('kind') ?? 'EDUCATION') as OncologyContentKind,
        id: query.get('id') ?? '',
        item: (extra as OncologyContentItem | undefined) ?? null,
      }),
    '/oncology',
  ),
  route('/oncology/assess', () => questionnaires({}), '/oncology'),
  route('/oncology/consult', () => consultation({}), '/oncology'),
  route(
    '/oncology/specialists',
    ({ query, extra }) =>
      specialists({
        code: query.get('code') ?? '',
        name: (extra as { name: string } | undefined)?.name ?? null,
      }),
    '/oncology/consult',
  ),
  route('/oncology/record', () => record({}), '/oncology'),
  route('/oncology/treatment', () => treatment({}), '/oncology'),
  route('/oncology/exams', () => exams({}), '/oncology'),
  route(
    '/oncology/support',
    ({ query }) => support({ startsAtRequests: query.get('tab') === 'requests' }),
    '/oncology',
  ),
  route('/oncology/network', () => network({}), '/oncology'),
  route(
    '/oncology/pending',
    ({ extra }) => pending({ title: typeof extra === 'string' ? extra : null }),
    '/oncology',
  ),
];
