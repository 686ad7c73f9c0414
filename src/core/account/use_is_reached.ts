import { useQuery } from '@tanstack/react-query';
import { authorisedPatientsProvider } from './authorised_patients';

/**
 * Whether a patient hears of what a professional does, as far as one can tell: whoever was taken in without papers has a
 * record, and often no account that could be told. Undefined until that is known.
 */
export function useIsReached(patientId: string): boolean | undefined {
  const patients = useQuery(authorisedPatientsProvider);
  if (patients.isPending) return undefined;
  return patients.data?.find((each) => each.patientId === patientId)?.provisional === false;
}
