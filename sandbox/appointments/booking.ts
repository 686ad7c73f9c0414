import type { AppointmentProcedures } from '../../contract/appointments';
import { shortestNote } from '../../contract/written_texts';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { consultationWeek } from './consultation_week';
import { daysFrom, freeSlots, hoursAheadAt, isTaken, publishedSlots } from './free_slots';
import { endUnansweredRequests } from './immediate';
import type { Appointment } from './tables';

/** In days. */
const longestSearch = 366;

/** The appointment, as long as it stands where this can be done with it. */
function mustBe(
  { id, status }: Readonly<Appointment>,
  { appointments }: Tables,
  allowed: Appointment['status'][],
): (changes: Partial<Appointment>) => void {
  if (!allowed.includes(status)) throw new Refusal('INVALID_APPOINTMENT_TRANSITION', 409);
  return (changes) => void appointments.update(id, changes);
}

function mustBeTheirs(
  appointmentId: string,
  caller: Caller,
  { appointments }: Tables,
): Readonly<Appointment> {
  const appointment = appointments.mustGet(appointmentId);
  caller.must(appointment.practitionerUserId === caller.userId);
  return appointment;
}

/** How an appointment comes about, from the published week to what both sides have agreed on. */
export const bookingProcedures: Implementation<
  Omit<
    AppointmentProcedures,
    | 'my_upcoming_consultations'
    | 'immediate_doctors'
    | 'request_immediate_consultation'
    | 'start_immediate_consultation'
  >
> = {
  practitioner_week({ p_practitioner }, caller, tables) {
    caller.mustBeSignedIn();
    return consultationWeek(tables, p_practitioner)
      .sort((one, other) => one.weekday - other.weekday || one.start.localeCompare(other.start))
      .map(({ weekday, start, end, facility, modes }) => ({ weekday, start, end, facility, modes }));
  },

  available_days({ p_practitioner, p_from, p_days, p_mode }, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    return daysFrom(p_from, Math.min(p_days, longestSearch))
      .map((day) => ({ day, free_slots: freeSlots(tables, clock, p_practitioner, day, p_mode).length }))
      .filter(({ free_slots }) => free_slots > 0);
  },

  available_slots({ p_practitioner, p_day, p_mode }, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    return freeSlots(tables, clock, p_practitioner, p_day, p_mode).map((starts_at) => ({ starts_at }));
  },

  request_appointment(asked, caller, tables, world) {
    const { p_patient: patientId, p_practitioner: userId, p_mode: mode, p_reason: reason } = asked;
    const { clock } = world;
    caller.mustActFor(patientId);
    const startsAt = new Date(asked.p_starts_at).toISOString();
    const day = clock.dayOf(startsAt, hoursAheadAt(tables, userId));
    if (!publishedSlots(tables, clock, userId, day, mode).includes(startsAt)) {
      throw new Refusal('SLOT_NOT_AVAILABLE', 409);
    }
    if (isTaken(tables, userId, startsAt)) throw new Refusal('SLOT_ALREADY_TAKEN', 409);
    const { id } = tables.appointments.insert({
      patientId,
      practitionerUserId: userId,
      mode,
      status: 'requested',
      startsAt,
      reason,
      immediate: false,
      startedAt: null,
      createdAt: clock.now(),
    });
    world.notify(userId, { category: 'APPOINTMENT_REQUEST', titleKey: 'notifAppointmentRequest' });
    return id;
  },

  respond_appointment({ p_appt, p_accept, p_reason }, caller, tables, world) {
    endUnansweredRequests(world);
    const appointment = mustBeTheirs(p_appt, caller, tables);
    const change = mustBe(appointment, tables, ['requested']);
    if (p_accept) {
      caller.must(caller.isVerifiedProfessional());
      change({ status: appointment.immediate ? 'confirmed' : 'accepted' });
      world.notifySideOf(appointment.patientId, {
        category: 'APPOINTMENT_CONFIRMED',
        titleKey: 'notifAppointmentConfirmed',
      });
      return null;
    }
    if ((p_reason ?? '').length < shortestNote) throw new Refusal('REASON_REQUIRED');
    change({ status: 'cancelled' });
    world.notifySideOf(appointment.patientId, {
      category: 'APPOINTMENT_DECLINED',
      titleKey: 'notifAppointmentDeclined',
    });
    return null;
  },

  propose_appointment_change({ p_appt, p_new_start, p_mode, p_reason }, caller, tables, world) {
    const appointment = mustBeTheirs(p_appt, caller, tables);
    const change = mustBe(appointment, tables, ['requested', 'accepted', 'confirmed']);
    caller.must(caller.isVerifiedProfessional());
    if (p_reason.trim() === '') throw new Refusal('REASON_REQUIRED');
    if (p_new_start <= world.clock.now()) throw new Refusal('SLOT_NOT_AVAILABLE', 409);
    if (isTaken(tables, appointment.practitionerUserId, p_new_start, p_appt))
      throw new Refusal('SLOT_ALREADY_TAKEN', 409);
    // On the other day it begins anew, also where the doctor has waited in vain.
    change({ status: 'pending', startsAt: p_new_start, mode: p_mode, startedAt: null, immediate: false });
    world.notifySideOf(appointment.patientId, {
      category: 'APPOINTMENT_RESCHEDULED',
      titleKey: 'notifAppointmentCounterProposal',
    });
    return null;
  },

  confirm_appointment({ p_appt }, caller, tables, world) {
    const appointment = tables.appointments.mustGet(p_appt);
    caller.mustActFor(appointment.patientId);
    mustBe(appointment, tables, ['accepted', 'pending'])({ status: 'confirmed' });
    world.notifyOf(appointment.patientId, appointment.practitionerUserId, {
      category: 'APPOINTMENT_CONFIRMED',
      titleKey: 'notifAppointmentConfirmed',
    });
    return null;
  },

  cancel_appointment({ p_appt }, caller, tables) {
    const appointment = tables.appointments.mustGet(p_appt);
    caller.mustActFor(appointment.patientId);
    mustBe(appointment, tables, ['requested', 'pending', 'accepted', 'confirmed'])({ status: 'cancelled' });
    return null;
  },
};
