import { useQuery } from '@tanstack/react-query';
import { displayName, representedPatientsProvider } from './represented_patients';

/** What those are called whom the signed-in person represents, by their patient ids; read only where it is needed. */
export function useRepresentedNames(isNeeded: boolean): ReadonlyMap<string, string> {
  const { data = [] } = useQuery({ ...representedPatientsProvider, enabled: isNeeded });
  return new Map(data.map((patient) => [patient.patient_id, displayName(patient)]));
}
