import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const facilityConsole = lazyPage(
  async () => (await import('./console/facility_console_page')).FacilityConsolePage,
);

const myStaffDeclarations = lazyPage(
  async () => (await import('./staff/my_staff_declarations_page')).MyStaffDeclarationsPage,
);

export const facilityRoutes: Route[] = [
  route('/facility', ({ query: asked }) => facilityConsole({ asked })),
  route('/my-staff-declarations', () => myStaffDeclarations({})),
];
