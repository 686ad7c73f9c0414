import { bookingProcedures } from './booking';
import { immediateProcedures } from './immediate';
import { seedAppointments } from './seeds';
import { upcomingProcedures } from './upcoming';
import { appointmentViews } from './views';

export const appointments = {
  procedures: [bookingProcedures, immediateProcedures, upcomingProcedures],
  views: [appointmentViews],
  seeds: [seedAppointments],
};
