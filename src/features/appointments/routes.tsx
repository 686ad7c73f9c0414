import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import type { ChosenDoctor } from './chosen_doctor';

const booking = lazyPage(async () => (await import('./appointment_booking_page')).AppointmentBookingPage);
const appointments = lazyPage(async () => (await import('./appointments_page')).MyAppointmentsTab);
const schedule = lazyPage(async () => (await import('./appointments_page')).ProfessionalSchedulePage);
const immediateConsultation = lazyPage(
  async () => (await import('./immediate_consultation_page')).ImmediateConsultationPage,
);

export const appointmentsRoutes: Route[] = [
  route('/appointment-book', ({ query, extra }) =>
    booking({ patientId: query.get('patient'), preselected: (extra as ChosenDoctor | undefined) ?? null }),
  ),
  route('/appointments', () => appointments({})),
  route('/consult-now', ({ query }) => immediateConsultation({ patientId: query.get('patient') })),
  route('/pro/agenda', () => schedule({}), '/pro'),
];
