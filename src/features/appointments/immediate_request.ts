import { queryOptions } from '@tanstack/react-query';
import { answeredWithin, type ConsultationMode } from '../../../contract/appointments';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { AppError } from '../../core/errors/app_error';
import { serverNow } from '../../core/state/server_clock';
import { type Appointment, AppointmentsRepository, parseAppointment } from './appointments';

/** Who can be reached changes by the minute. */
export const immediateDoctorsProvider = queryOptions({
  queryKey: ['immediate_doctors'],
  queryFn: async () => (await callAppRpc('immediate_doctors', { p_q: null })) ?? [],
  staleTime: 0,
});

interface ImmediateRequest {
  /** Null for who has no record of her own. */
  patientId: string | null;
  doctorId: string;
  mode: ConsultationMode;
  reason: string | null;
}

/** Who comes back much later than a doctor may answer may want another one. */
const joinedWithin = 2 * answeredWithin * 60_000;

/** The request that still waits for its doctor, or that she has just accepted; to one of them when she is named. */
export const findWaitingRequest = (
  appointments: readonly Appointment[],
  patientId: string | null,
  doctorId?: string,
): Appointment | undefined =>
  appointments.find(
    (appointment) =>
      appointment.immediate &&
      (appointment.status === 'requested' ||
        (appointment.status === 'confirmed' &&
          serverNow().getTime() - appointment.startsAt.getTime() < joinedWithin)) &&
      appointment.patientId === patientId &&
      (doctorId === undefined || appointment.practitionerUserId === doctorId),
  );

/**
 * Asks a doctor for a consultation right now, and answers the appointment's id. A request that she already waits for is
 * found again, as its answer may have been lost.
 */
export async function requestImmediateConsultation(request: ImmediateRequest): Promise<string> {
  const { patientId, doctorId, mode, reason } = request;
  if (patientId == null) throw new AppError('forbidden', null);
  const waiting = findWaitingRequest(await AppointmentsRepository.listAppointments(), patientId, doctorId);
  if (waiting) return waiting.id;
  const id: unknown = await callAppRpc('request_immediate_consultation', {
    p_patient: patientId,
    p_doctor: doctorId,
    p_mode: mode,
    p_reason: reason,
  });
  if (typeof id !== 'string') throw new TypeError('The appointment has no id');
  return id;
}

const pauseBetweenReads = 4_000;
const mostReads = 240;

/** One appointment, read again until the doctor has answered; null when there is none. */
export const requestedAppointmentProvider = (id: string) =>
  queryOptions({
    queryKey: ['appointments', 'requested', id],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const { data } = await rest.from('appointments').select('*').eq('id', id).maybeSingle().throwOnError();
      return data && parseAppointment({ ...data });
    },
    retry: false,
    staleTime: 0,
    refetchInterval: ({ state }) => {
      const isWaiting = !state.data || state.data.status === 'requested';
      return isWaiting && state.dataUpdateCount + state.errorUpdateCount < mostReads && pauseBetweenReads;
    },
  });
