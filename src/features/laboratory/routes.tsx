import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const myResults = lazyPage(async () => (await import('./my_results_page')).MyResultsPage);
const laboratory = lazyPage(async () => (await import('./desk/lab_workspace_screen')).LabWorkspaceScreen);

export const laboratoryRoutes: Route[] = [
  route('/results', () => myResults({})),
  route('/pro/lab/:org', ({ params }) => laboratory({ organisationId: params.org }), '/pro'),
];
