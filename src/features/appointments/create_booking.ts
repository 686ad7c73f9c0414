import type { QueryClient } from '@tanstack/react-query';
import type { ConsultationMode } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { AppError } from '../../core/errors/app_error';
import { type Appointment, myAppointmentsProvider, renewAppointments } from './appointments';

interface Booking {
  /** Null for who has no record of her own. */
  patientId: string | null;
  doctorId: string;
  startsAt: Date;
  mode: ConsultationMode;
  reason: string | null;
}

/**
 * Asks a doctor for one of her free slots. After a lost answer the slot is gone, perhaps because it is hers: the next
 * try looks at her appointments before it says that somebody else has it.
 */
export function createBooking(holders: QueryClient) {
  const bookOnce = createOnce({
    holders,
    list: myAppointmentsProvider(null),
    rowsOf: (appointments) => appointments,
    isSame: (appointment: Appointment, { patientId, doctorId, startsAt, mode, reason }: Booking) =>
      appointment.patientId === patientId &&
      appointment.practitionerUserId === doctorId &&
      appointment.startsAt.getTime() === startsAt.getTime() &&
      appointment.mode === mode &&
      appointment.reason === reason,
    create: requestAppointment,
  });
  return async (booking: Booking): Promise<void> => {
    try {
      await bookOnce(booking);
    } finally {
      // Also after a refusal: somebody else has taken the slot.
      for (const name of ['available_days', 'available_slots']) {
        void holders.invalidateQueries({ queryKey: [name, booking.doctorId] });
      }
      void renewAppointments(holders);
    }
  };
}

async function requestAppointment({ patientId, doctorId, startsAt, mode, reason }: Booking): Promise<void> {
  if (patientId == null) throw new AppError('forbidden', null);
  const id: unknown = await callAppRpc('request_appointment', {
    p_patient: patientId,
    p_practitioner: doctorId,
    p_starts_at: startsAt.toISOString(),
    p_mode: mode,
    p_reason: reason,
  });
  if (typeof id !== 'string') throw new TypeError('The appointment has no id');
}
