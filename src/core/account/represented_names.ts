import { useQuery } from '@tanstack/react-query';
import { useRepresentedPatient } from './active_patient';
import { isGrownUp, keptFamilyProvider } from './kept_family';
import { displayName } from './represented_patients';

/** What those are called whom the signed-in person represents, by their patient ids; read only where it is needed. */
export function useRepresentedNames(isNeeded: boolean): ReadonlyMap<string, string> {
  const { data: family } = useQuery({ ...keptFamilyProvider, enabled: isNeeded });
  return new Map(family?.data.map((patient) => [patient.patient_id, displayName(patient)]));
}

/**
 * Tells of whom the signed-in person reads nothing any more since they have come of age, also where this phone has kept it
 * and has had no network since; read only where it is needed.
 */
export function useHasGrownUp(isNeeded: boolean): (patientId: string | null) => boolean {
  const { data: family } = useQuery({ ...keptFamilyProvider, enabled: isNeeded });
  const grownUp = family?.data.filter(isGrownUp) ?? [];
  return (patientId) => grownUp.some(({ patient_id }) => patient_id === patientId);
}

/** What the one is called for whom somebody acts on this page. */
export function useRepresentedName(): string | undefined {
  const selection = useRepresentedPatient();
  // A reload forgets it.
  const names = useRepresentedNames(selection != null && !selection.label);
  return selection?.label || names.get(selection?.id ?? '');
}
