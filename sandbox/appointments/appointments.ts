import { appointmentProcedures } from './procedures';
import { seedAppointments } from './seeds';
import { appointmentViews } from './views';

export const appointments = {
  procedures: [appointmentProcedures],
  views: [appointmentViews],
  seeds: [seedAppointments],
};
