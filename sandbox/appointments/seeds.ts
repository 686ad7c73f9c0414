import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { Appointment } from './tables';

/** Appointments from the last weeks to the next, around the moment of the first start. */
export function seedAppointments({ tables, clock }: World): void {
  const doctor = seedUserId('DOCTOR');
  const nurse = seedUserId('NURSE');
  const midwife = seedUserId('MIDWIFE');

  /** Kinshasa's time of day, that many days from today. */
  const at = (days: number, time: string) =>
    new Date(`${clock.today({ days })}T${time}:00+01:00`).toISOString();
  /** On the next five minutes of the clock. */
  const soon = (minutes: number) => {
    const step = 5 * 60_000;
    return new Date(Math.ceil(Date.parse(clock.now({ minutes })) / step) * step).toISOString();
  };

  let count = 0;
  const appointment = (
    patient: string,
    practitionerUserId: string,
    startsAt: string,
    mode: Appointment['mode'],
    status: Appointment['status'],
    reason: string | null,
    immediate = false,
  ) =>
    tables.appointments.insert({
      id: seedId(`appointment ${++count}`),
      patientId: seedId(`patient ${patient}`),
      practitionerUserId,
      mode,
      status,
      startsAt,
      reason,
      immediate,
      startedAt: status === 'completed' ? startsAt : null,
      createdAt: clock.now({ days: -20 }),
    });

  appointment('PATIENT', doctor, at(-16, '11:00'), 'IN_PERSON', 'completed', 'Bilan annuel');
  appointment('PATIENT', doctor, at(-1, '16:30'), 'VIDEO', 'completed', 'Maux de tête', true);
  appointment('PATIENT', doctor, soon(40), 'VIDEO', 'confirmed', 'Suivi de la tension');
  appointment('PATIENT', seedDoctorId('Sarah'), at(1, '08:30'), 'VIDEO', 'cancelled', null);
  appointment('PATIENT', seedDoctorId('Sarah'), at(1, '10:00'), 'AUDIO', 'confirmed', 'Résultats du cœur');
  appointment('PATIENT', seedDoctorId('Joséphine'), at(7, '09:15'), 'IN_PERSON', 'confirmed', null);
  appointment('PATIENT', doctor, at(9, '14:00'), 'VIDEO', 'requested', 'Renouveler mon ordonnance');

  appointment('Nathan', doctor, at(0, '09:00'), 'IN_PERSON', 'completed', 'Vaccination de rappel');
  appointment('PARAMEDIC', doctor, soon(100), 'AUDIO', 'confirmed', 'Douleur au genou depuis une chute');
  appointment('Daniella', doctor, soon(230), 'IN_PERSON', 'confirmed', 'Fièvre depuis deux jours');
  appointment('MIDWIFE', doctor, at(0, '08:00'), 'VIDEO', 'no_show', null);
  appointment('Nathan', doctor, at(2, '10:30'), 'IN_PERSON', 'accepted', 'Contrôle de la croissance');

  appointment('PATIENT', nurse, soon(170), 'IN_PERSON', 'confirmed', 'Pansement de la main');
  appointment('PARAMEDIC', nurse, at(1, '09:30'), 'AUDIO', 'confirmed', 'Suivi du pansement');
  appointment('NURSE', doctor, at(3, '12:00'), 'VIDEO', 'confirmed', 'Première consultation');

  appointment('Astrid', midwife, at(0, '10:00'), 'IN_PERSON', 'confirmed', 'Visite prénatale');
  appointment('Astrid', midwife, at(1, '15:00'), 'VIDEO', 'confirmed', 'Questions avant la naissance');
  appointment('MIDWIFE', seedDoctorId('Joséphine'), at(4, '13:00'), 'IN_PERSON', 'pending', null);

  publishWeeks(tables);
}

const everyDay = [1, 2, 3, 4, 5, 6, 7];

/** Félicien has published nothing yet, and Annie leaves the mode to who comes. */
function publishWeeks({ consultationPeriods }: World['tables']): void {
  const consults = (
    userId: string,
    weekdays: readonly number[],
    [start, end]: [string, string],
    modes: Appointment['mode'][],
    facility: string | null = null,
  ) => {
    for (const weekday of weekdays) {
      const id = seedId(`period ${userId} ${weekday} ${start}`);
      consultationPeriods.insert({ id, userId, weekday, start, end, facility, modes });
    }
  };
  consults(seedUserId('DOCTOR'), everyDay, ['08:00', '11:00'], ['IN_PERSON', 'VIDEO'], 'Hôpital Elikya');
  consults(seedUserId('DOCTOR'), [1, 3, 5], ['14:00', '17:00'], ['VIDEO', 'AUDIO']);
  consults(seedDoctorId('Sarah'), [2, 4], ['09:00', '12:00'], ['AUDIO']);
  consults(seedDoctorId('Joséphine'), [1, 2, 3, 4, 5], ['13:00', '16:00'], ['IN_PERSON'], 'Hôpital Elikya');
  consults(seedDoctorId('Annie'), everyDay, ['08:30', '12:30'], []);
}
