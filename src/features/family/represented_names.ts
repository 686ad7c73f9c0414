import { useQuery } from '@tanstack/react-query';
import { representedPatientsProvider } from '../../core/account/represented_patients';
import { displayName } from './family';

/** What those are called whom the signed-in person represents, by their patient ids; read only where it is needed. */
export function useRepresentedNames(isNeeded: boolean): ReadonlyMap<string, string> {
  const { data = [] } = useQuery({ ...representedPatientsProvider, enabled: isNeeded });
  return new Map(data.map((patient) => [patient.patient_id, displayName(patient)]));
}
