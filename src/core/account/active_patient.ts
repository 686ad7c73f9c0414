import { create } from 'zustand';
import { useOnboardingState } from './onboarding';
import { sessionProvider } from './session';

/** The child or represented patient for whom the person acts. */
export interface RepresentedPatientSelection {
  id: string;
  label: string;
}

export const representedPatientProvider = create<{ selection: RepresentedPatientSelection | null }>(() => ({
  selection: null,
}));

sessionProvider.subscribe((now, before) => {
  if (now.userId !== before.userId) representedPatientProvider.setState({ selection: null });
});

/** Acts for a patient until the answer is called; a selection made since then stays. */
export function actFor(selection: RepresentedPatientSelection): () => void {
  representedPatientProvider.setState({ selection });
  return () => {
    if (representedPatientProvider.getState().selection?.id === selection.id)
      representedPatientProvider.setState({ selection: null });
  };
}

/** The patient whom all patient pages are about; null for who has no record of her own. */
export function useActivePatientId(): string | null {
  const own = useOnboardingState()?.patientId ?? null;
  return representedPatientProvider((state) => state.selection?.id) ?? own;
}
