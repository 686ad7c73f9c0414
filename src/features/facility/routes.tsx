import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const facilityConsole = lazyPage(
  async () => (await import('./console/facility_console_page')).FacilityConsolePage,
);

const myStaffDeclarations = lazyPage(
  async () => (await import('./staff/my_staff_declarations_page')).MyStaffDeclarationsPage,
);

const staffDeclaration = lazyPage(
  async () => (await import('./staff/staff_declaration_page')).StaffDeclarationPage,
);

export const facilityRoutes: Route[] = [
  route('/facility', ({ query: asked }) => facilityConsole({ asked })),
  route('/facility/staff/:id', ({ params }) => staffDeclaration(params), '/facility'),
  route('/my-staff-declarations', () => myStaffDeclarations({})),
  route('/my-staff-declarations/:id', ({ params }) => staffDeclaration(params), '/my-staff-declarations'),
];
