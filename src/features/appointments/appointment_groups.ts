import { closesAfter, opensBefore } from '../../../contract/appointments';
import type { UpcomingConsultation } from '../teleconsultation/upcoming_consultations';
import { type Appointment, awaitsPatient } from './appointments';

const minute = 60_000;

interface Known {
  /** Who looks: she may be the patient of one appointment and the professional of another. */
  userId: string | null;
  /** None when it can't be read which teleconsultations are open. */
  upcoming: readonly UpcomingConsultation[] | undefined;
  now: Date;
}

const isOver = ({ status }: Appointment): boolean => ['cancelled', 'completed', 'no_show'].includes(status);

/** Whether the professional sees somebody else at that hour. Patients are offered free ones alone, she may name any. */
export const isTaken = (
  start: Date,
  { id, practitionerUserId }: Appointment,
  known: readonly Appointment[],
): boolean =>
  known.some(
    (other) =>
      other.id !== id &&
      other.practitionerUserId === practitionerUserId &&
      !isOver(other) &&
      Number(other.startsAt) === Number(start),
  );

/** Whether the other side has done its part, and nothing happens before this one answers. */
const awaitsAnswerOf = (userId: string | null, appointment: Appointment): boolean =>
  appointment.practitionerUserId === userId ? appointment.status === 'requested' : awaitsPatient(appointment);

function isOpen({ id, status, mode, startsAt }: Appointment, { upcoming, now }: Known): boolean {
  if (upcoming) return upcoming.some((consultation) => consultation.id === id && consultation.isOpen);
  const late = Number(now) - Number(startsAt);
  const isTime = late >= -opensBefore * minute && late < closesAfter * minute;
  return status === 'confirmed' && mode !== 'IN_PERSON' && isTime;
}

/** Puts appointments in the order in which somebody has to think of them; what is past, the last one first. */
export function groupAppointments(appointments: readonly Appointment[], known: Known) {
  const now: Appointment[] = [];
  const awaitingAnswer: Appointment[] = [];
  const coming: Appointment[] = [];
  const calledOff: Appointment[] = [];
  const past: Appointment[] = [];
  for (const appointment of appointments.toSorted(
    (one, other) => Number(one.startsAt) - Number(other.startsAt),
  )) {
    const { immediate, status, startsAt } = appointment;
    const late = Number(known.now) - Number(startsAt);
    if (isOver(appointment)) {
      // A consultation may have been held before its hour.
      if (late < 0 && status === 'cancelled') calledOff.push(appointment);
      else past.unshift(appointment);
    }
    // A request for right now ends after minutes: it stands above everything else.
    else if (immediate && status === 'requested') now.unshift(appointment);
    else if (isOpen(appointment, known)) now.push(appointment);
    else if (late > closesAfter * minute) past.unshift(appointment);
    else if (awaitsAnswerOf(known.userId, appointment)) awaitingAnswer.push(appointment);
    else coming.push(appointment);
  }
  return { now, awaitingAnswer, coming, calledOff, past };
}
