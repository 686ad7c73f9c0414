import { createContext, createElement, type ReactNode, useContext } from 'react';
import { create } from 'zustand';
import { useOnboardingState } from './onboarding';
import { rememberedName } from './patient_location';
import { sessionProvider } from './session';

/** The child or represented patient for whom the person acts. */
export interface RepresentedPatientSelection {
  id: string;
  label: string;
}

export const representedPatientProvider = create<{ selection: RepresentedPatientSelection | null }>(() => ({
  selection: null,
}));

/** One for each open page of a child; the last one holds. */
let chosen: readonly RepresentedPatientSelection[] = [];

function choose(selections: readonly RepresentedPatientSelection[]): void {
  chosen = selections;
  representedPatientProvider.setState({ selection: chosen.at(-1) ?? null });
}

sessionProvider.subscribe((now, before) => {
  if (now.userId !== before.userId) choose([]);
});

/**
 * Acts for a patient until the answer is called. A selection made since then stays, and one from before holds again: a
 * notification may open the page of another child above that of the first.
 */
export function selectActingFor(selection: RepresentedPatientSelection): () => void {
  choose([...chosen, selection]);
  return () => choose(chosen.filter((other) => other !== selection));
}

/** Null for the person herself, and undefined where nothing says whom a view is about. */
const NamedPatient = createContext<RepresentedPatientSelection | null | undefined>(undefined);

/** Makes a view without a location follow whom the page is about that opens it. */
export const aboutSamePatient = (about: RepresentedPatientSelection | null, view: ReactNode): ReactNode =>
  createElement(NamedPatient, { value: about }, view);

/**
 * Makes a page follow whom its location names. Where it names nobody the page is her own, also while the page of a child
 * lies below: she would write into the child's record what is hers, and a reload would show it as hers.
 */
export function aboutNamedPatient(query: URLSearchParams, page: ReactNode): ReactNode {
  const id = query.get('patient');
  const isRepresented = query.has('acting') || query.has('label');
  // By the name in a link one child's page would pass for another's.
  return aboutSamePatient(id && isRepresented ? { id, label: rememberedName(id) } : null, page);
}

/** For whom the person acts on this page; null when it is about herself. */
export function useRepresentedPatient(): RepresentedPatientSelection | null {
  const named = useContext(NamedPatient);
  const selected = representedPatientProvider(({ selection }) => selection);
  return named === undefined ? selected : named;
}

/** The patient whom all patient pages are about; null for who has no record of her own. */
export function useActivePatientId(): string | null {
  const own = useOnboardingState()?.patientId ?? null;
  return useRepresentedPatient()?.id ?? own;
}
