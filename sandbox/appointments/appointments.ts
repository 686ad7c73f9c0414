import { bookingProcedures } from './booking';
import { cancelWithoutApproval } from './ended_approval';
import { immediateProcedures } from './immediate';
import { seedAppointments } from './seeds';
import { upcomingProcedures } from './upcoming';
import { appointmentViews } from './views';

export const appointments = {
  procedures: [bookingProcedures, immediateProcedures, upcomingProcedures],
  views: [appointmentViews],
  routines: [cancelWithoutApproval],
  seeds: [seedAppointments],
};
