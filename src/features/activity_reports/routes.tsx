import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const activityReport = lazyPage(async () => (await import('./activity_report_page')).ActivityReportPage);

export const activityReportRoutes: Route[] = [
  route('/activity-reports', ({ query }) => activityReport({ query, isInstitutional: false })),
  route('/facility/report', ({ query }) => activityReport({ query, isInstitutional: true }), '/facility'),
];
