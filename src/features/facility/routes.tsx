import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const facilityConsole = lazyPage(
  async () => (await import('./console/facility_console_page')).FacilityConsolePage,
);

const myStaffDeclarations = lazyPage(
  async () => (await import('./staff/my_staff_declarations_page')).MyStaffDeclarationsPage,
);

export const facilityRoutes: Route[] = [
  route('/facility', ({ query }) =>
    facilityConsole({ facilityId: query.get('org'), tab: query.get('tab'), stays: query.get('stays') }),
  ),
  route('/my-staff-declarations', () => myStaffDeclarations({})),
];
