import type { DirectoryRow } from '../../../contract/care_team';
import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const booking = lazyPage(async () => (await import('./appointment_booking_page')).AppointmentBookingPage);
const appointments = lazyPage(async () => (await import('./appointments_page')).MyAppointmentsTab);
const schedule = lazyPage(async () => (await import('./appointments_page')).ProfessionalSchedulePage);

export const appointmentsRoutes: Route[] = [
  route('/appointment-book', ({ query, extra }) =>
    booking({ patientId: query.get('patient'), preselected: (extra as DirectoryRow | undefined) ?? null }),
  ),
  route('/appointments', () => appointments({})),
  comingLater('/consult-now', 'Consulter maintenant', 'Consult now'),
  route('/pro/agenda', () => schedule({}), '/pro'),
];
