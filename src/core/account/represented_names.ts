import { useQuery } from '@tanstack/react-query';
import { useRepresentedPatient } from './active_patient';
import { keptFamilyProvider } from './kept_family';
import { displayName } from './represented_patients';

/** What those are called whom the signed-in person represents, by their patient ids; read only where it is needed. */
export function useRepresentedNames(isNeeded: boolean): ReadonlyMap<string, string> {
  const { data: family } = useQuery({ ...keptFamilyProvider, enabled: isNeeded });
  return new Map(family?.data.map((patient) => [patient.patient_id, displayName(patient)]));
}

/** What the one is called for whom somebody acts on this page. */
export function useRepresentedName(): string | undefined {
  const selection = useRepresentedPatient();
  // A reload forgets it.
  const names = useRepresentedNames(selection != null && !selection.label);
  return selection?.label || names.get(selection?.id ?? '');
}
