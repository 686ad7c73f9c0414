import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { aboutNamedPatient } from '../core/account/active_patient';
import { isGrownUp, keptFamilyProvider } from '../core/account/kept_family';
import { WithHolders } from '../core/navigation/lazy_page';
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
import { childPage, familyRoutes } from '../features/family/routes';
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

/** Once a child has come of age, its parents read no more, also not what this phone has kept: they read why. */
function WhileRepresented({ id, children }: { id: string; children: ReactNode }) {
  const child = useQuery(keptFamilyProvider).data?.data.find(({ patient_id }) => patient_id === id);
  return child && isGrownUp(child) ? childPage({ patientId: id }) : children;
}

/** Every location of the application but those of its entrance. */
export const routes: Route[] = pages.map(({ path, build, above }) => ({
  path,
  build(opened) {
    const { query } = opened;
    const id = query.has('acting') && query.get('patient');
    const own = build(opened);
    const shown = id ? (
      <WithHolders>
        <WhileRepresented id={id}>{own}</WhileRepresented>
      </WithHolders>
    ) : (
      own
    );
    const page = aboutNamedPatient(query, shown);
    return isTabRoot(path) ? <AppTabShell location={path}>{page}</AppTabShell> : page;
  },
  above,
}));
