import { useEffect } from 'react';
import { useHomeState } from './home_state';
import { PatientDashboard } from './patient_dashboard';
import { personalSpaceModeProvider } from './personal_space';
import { professionalHome } from './professional_home';

/** On a slow line the page itself takes that long to have all that it shows. */
const untilComplete = 4_000;

/** What may be needed where there is no network comes after everything else. */
const readAhead = async () => (await import('../read_ahead')).readAhead();

/** The first page of every account: its work, or its health. */
export function HomeScreen() {
  const state = useHomeState();
  const isPersonal = personalSpaceModeProvider((mode) => mode.isPersonal);
  const { onboarding } = state;
  useEffect(() => {
    const timer = setTimeout(() => void readAhead().catch(() => {}), untilComplete);
    return () => clearTimeout(timer);
  }, []);
  if (!onboarding || onboarding.isPatient || isPersonal) return <PatientDashboard {...state} />;
  return professionalHome({ ...state, onboarding });
}
