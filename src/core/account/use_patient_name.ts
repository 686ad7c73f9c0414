import { useQuery } from '@tanstack/react-query';
import { keptPatientsProvider } from './kept_patients';

/**
 * The name of a patient whom a professional has opened. A link carries one, so that it shows at once; what the patient
 * is called holds, or an old or altered link would let her write into the record of somebody else.
 */
export function usePatientName(patientId: string, linked: string): string {
  const patients = useQuery(keptPatientsProvider).data?.data;
  return patients?.find((patient) => patient.patientId === patientId)?.label ?? linked;
}
