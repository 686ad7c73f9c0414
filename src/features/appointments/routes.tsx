import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const appointmentsRoutes: Route[] = [
  comingLater('/appointment-book', 'Prendre rendez-vous', 'Book an appointment'),
  comingLater('/appointments', 'Rendez-vous', 'Appointments'),
  comingLater('/consult-now', 'Consulter maintenant', 'Consult now'),
  comingLater('/pro/agenda', 'Agenda', 'Schedule', '/pro'),
];
