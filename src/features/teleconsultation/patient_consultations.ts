import { queryOptions } from '@tanstack/react-query';
import { ConsultationRecordsRepository } from './consultation_records_repository';

/** What came of somebody's consultations, the newest first; nobody without a record has any. */
export const patientConsultationsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['patient_consultations', patientId],
    queryFn: async () =>
      patientId == null ? [] : ConsultationRecordsRepository.listPatientConsultations(patientId),
  });
