import { createContext, createElement, type ReactNode, useContext } from 'react';
import { create } from 'zustand';
import { useOnboardingState } from './onboarding';
import { linkedName } from './patient_location';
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

const NamedPatient = createContext<RepresentedPatientSelection | null>(null);

/** Makes a view without a location follow whom the page is about that opens it. */
export const aboutSamePatient = (about: RepresentedPatientSelection | null, view: ReactNode): ReactNode =>
  about ? createElement(NamedPatient, { value: about }, view) : view;

/** Makes a page follow whom its location names, if it names anybody. */
export function aboutNamedPatient(query: URLSearchParams, page: ReactNode): ReactNode {
  const id = query.get('patient');
  const isRepresented = query.has('acting') || query.has('label');
  if (!id || !isRepresented) return page;
  return aboutSamePatient({ id, label: linkedName(query, id) }, page);
}

/** For whom the person acts on this page; null when it is about herself. */
export function useRepresentedPatient(): RepresentedPatientSelection | null {
  const named = useContext(NamedPatient);
  const chosen = representedPatientProvider(({ selection }) => selection);
  return named ?? chosen;
}

/** The patient whom all patient pages are about; null for who has no record of her own. */
export function useActivePatientId(): string | null {
  const own = useOnboardingState()?.patientId ?? null;
  return useRepresentedPatient()?.id ?? own;
}
