import { useHomeState } from './home_state';
import { PatientDashboard } from './patient_dashboard';
import { personalSpaceModeProvider } from './personal_space';
import { ProfessionalDashboard } from './professional_dashboard';

/** The first page of every account: its work, or its health. */
export function HomeScreen() {
  const state = useHomeState();
  const isPersonal = personalSpaceModeProvider((mode) => mode.isPersonal);
  const { onboarding } = state;
  if (!onboarding || onboarding.isPatient || isPersonal) return <PatientDashboard {...state} />;
  return <ProfessionalDashboard {...state} onboarding={onboarding} />;
}
