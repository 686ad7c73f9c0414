import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const professionalSpace = lazyPage(
  async () => (await import('./professional_space_screen')).ProfessionalSpaceScreen,
);
const taskCenter = lazyPage(async () => (await import('./tasks/task_center_screen')).TaskCenterScreen);
const worklist = lazyPage(async () => (await import('./worklist/worklist_screen')).WorklistScreen);
const wardBoard = lazyPage(async () => (await import('./ward/ward_board_screen')).WardBoardScreen);

export const workspaceRoutes: Route[] = [
  route('/pro', () => professionalSpace({})),
  route('/tasks', ({ query }) => taskCenter({ tab: query.get('tab') })),
  route('/pro/worklist', () => worklist({}), '/pro'),
  route('/pro/department/:id', ({ params }) => wardBoard({ departmentId: params.id }), '/pro'),
];
