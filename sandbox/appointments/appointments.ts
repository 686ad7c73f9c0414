import { bookingProcedures } from './booking';
import { seedAppointments } from './seeds';
import { upcomingProcedures } from './upcoming';
import { appointmentViews } from './views';

export const appointments = {
  procedures: [bookingProcedures, upcomingProcedures],
  views: [appointmentViews],
  seeds: [seedAppointments],
};
