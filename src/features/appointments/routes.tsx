import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const consultationsRoutes: Route[] = [
  comingLater('/appointment-book', 'Prendre rendez-vous', 'Book an appointment'),
  comingLater('/consult-now', 'Consulter maintenant', 'Consult now'),
  comingLater('/appointments', 'Rendez-vous', 'Appointments'),
  comingLater('/choose-doctor', 'Choisir mon médecin', 'Choose my doctor'),
  comingLater('/pro-reports', 'Mes rapports', 'My reports'),
  comingLater('/assistant', 'Assistant IA', 'AI assistant'),
  comingLater('/oncology/assistant', 'Assistant Oncologie', 'Oncology Assistant'),
  comingLater('/teleconsult/:id', 'Téléconsultation', 'Teleconsultation'),
  comingLater('/teleconsult/:id/report', 'Compte rendu', 'Report', '/teleconsult/:id'),
  comingLater('/pro/agenda', 'Agenda', 'Schedule', '/pro'),
];
