import { aboutNamedPatient } from '../core/account/active_patient';
import type { Route } from '../core/navigation/route';
import { accessRoutes } from '../features/access/routes';
import { activityReportRoutes } from '../features/activity_reports/routes';
import { appointmentsRoutes } from '../features/appointments/routes';
import { assistantRoutes } from '../features/assistant/routes';
import { callsRoutes } from '../features/calls/routes';
import { careTeamRoutes } from '../features/care_team/routes';
import { connectRoutes } from '../features/connect/routes';
import { coverageRoutes } from '../features/coverage/routes';
import { dossierRoutes } from '../features/dossier/routes';
import { emergencyRoutes } from '../features/emergency/routes';
import { facilityRoutes } from '../features/facility/routes';
import { familyRoutes } from '../features/family/routes';
import { helpRoutes } from '../features/help/routes';
import { laboratoryRoutes } from '../features/laboratory/routes';
import { maternityRoutes } from '../features/maternity/routes';
import { measurementsRoutes } from '../features/measurements/routes';
import { oncologyRoutes } from '../features/oncology/routes';
import { patientPageRoutes } from '../features/patient_page/routes';
import { paymentsRoutes } from '../features/payments/routes';
import { pharmacyRoutes } from '../features/pharmacy/routes';
import { photosRoutes } from '../features/photos/routes';
import { privacyRoutes } from '../features/privacy/routes';
import { profileRoutes } from '../features/profile/routes';
import { recordRoutes } from '../features/record/routes';
import { signUpRoutes } from '../features/sign_up/routes';
import { teleconsultationRoutes } from '../features/teleconsultation/routes';
import { transportRoutes } from '../features/transport/routes';
import { workspaceRoutes } from '../features/workspace/routes';
import { AppTabShell, isTabRoot } from './app_tab_shell';
import { homeRoutes } from './home/routes';

const pages: Route[] = [
  ...homeRoutes,
  ...signUpRoutes,
  ...accessRoutes,
  ...dossierRoutes,
  ...profileRoutes,
  ...familyRoutes,
  ...privacyRoutes,
  ...helpRoutes,
  ...recordRoutes,
  ...photosRoutes,
  ...appointmentsRoutes,
  ...careTeamRoutes,
  ...assistantRoutes,
  ...teleconsultationRoutes,
  ...connectRoutes,
  ...callsRoutes,
  ...emergencyRoutes,
  ...transportRoutes,
  ...paymentsRoutes,
  ...coverageRoutes,
  ...measurementsRoutes,
  ...pharmacyRoutes,
  ...maternityRoutes,
  ...oncologyRoutes,
  ...laboratoryRoutes,
  ...facilityRoutes,
  ...activityReportRoutes,
  ...workspaceRoutes,
  ...patientPageRoutes,
];

/** Every location of the application but those of its entrance. */
export const routes: Route[] = pages.map(({ path, build, above }) => ({
  path,
  build(opened) {
    const page = aboutNamedPatient(opened.query, build(opened));
    return isTabRoot(path) ? <AppTabShell location={path}>{page}</AppTabShell> : page;
  },
  above,
}));
