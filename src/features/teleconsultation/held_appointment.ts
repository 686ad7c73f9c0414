import { queryOptions } from '@tanstack/react-query';
import { ConsultationRecordsRepository, type HeldAppointment } from './consultation_records_repository';

/** The appointment that is being kept; the other side may end it at any time. */
export const heldAppointmentProvider = (appointmentId: string) =>
  queryOptions({
    queryKey: ['appointments', 'held', appointmentId],
    queryFn: () => ConsultationRecordsRepository.appointment(appointmentId),
    staleTime: 0,
  });

/** Whether both meet at the practice: then there is neither a call nor a transcript. */
export const isAtPractice = (appointment: HeldAppointment | null | undefined): boolean =>
  appointment?.mode === 'IN_PERSON';
