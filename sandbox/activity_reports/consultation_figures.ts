/*
 * Defines the figures about a practitioner's appointments and consultation reports. Two builders,
 * consultations and reports, turn a condition or a status into the function that lists the entries
 * for one user. Entries of any date are returned with their moment, so narrowing them to a period
 * is left to the caller. Figures about the present compare the start of an appointment with the
 * sandbox clock.
 */
import type { ConsultationMode } from '../../contract/appointments';
import type { Appointment } from '../appointments/tables';
import type { World } from '../engine/world';
import { forPatient, type Indicator } from './indicator';

/** So long after the hour that was agreed nobody is still on her way. */
const hoursToClose = 2;

/**
 * Printed as the detail of an entry. The Record type makes a new consultation mode a compile error
 * until it has its word here.
 */
const modes: Record<ConsultationMode, string> = {
  VIDEO: 'Vidéo',
  AUDIO: 'Audio',
  IN_PERSON: 'En présence',
};

/**
 * An entry is dated by the start of the appointment, even when it was cancelled or is only
 * requested, and not by the day of that decision.
 */
const consultations =
  (isMeant: (appointment: Readonly<Appointment>, world: World) => boolean): Indicator['items'] =>
  (world, userId) =>
    world.tables.appointments
      .where((appointment) => appointment.practitionerUserId === userId && isMeant(appointment, world))
      .map(({ id, patientId, startsAt, mode }) =>
        forPatient(world.tables, patientId, startsAt, { detail: modes[mode], appointmentId: id }),
      );

/**
 * Shared by c_done and c_unique, so both start from the same consultations. Two with one patient
 * give 2 in the first and 1 in the second, through countsPatients.
 */
const completed = consultations(({ status }) => status === 'completed');

/**
 * A confirmed appointment at 10:00 is upcoming before 10:00 and to be closed from 12:00 on.
 * Between the two it is in neither figure, as the consultation may be under way.
 */
export const consultationFigures: Indicator[] = [
  {
    code: 'c_requested',
    label: ['Demandes de rendez-vous à traiter', 'Appointment requests to answer'],
    kind: 'action',
    scope: 'now',
    definition: "Rendez-vous demandés qui n'ont ni oui ni non.",
    items: consultations(({ status }) => status === 'requested'),
  },
  {
    code: 'c_overdue',
    label: ['Consultations à clôturer', 'Consultations to close'],
    kind: 'late',
    scope: 'now',
    definition: `Rendez-vous confirmés dont l'heure est passée depuis plus de ${hoursToClose} heures, et que personne n'a clôturés.`,
    items: consultations(
      ({ status, startsAt }, { clock }) =>
        status === 'confirmed' && startsAt <= clock.now({ hours: -hoursToClose }),
    ),
  },
  {
    code: 'c_done',
    label: ['Consultations réalisées', 'Consultations done'],
    kind: 'done',
    scope: 'period',
    definition: 'Consultations terminées, au jour de leur début.',
    items: completed,
  },
  {
    code: 'c_unique',
    label: ['Patients uniques reçus', 'Unique patients seen'],
    kind: 'done',
    scope: 'period',
    definition: 'Patients des consultations réalisées ; chacun compte une fois.',
    countsPatients: true,
    items: completed,
  },
  {
    code: 'c_upcoming',
    label: ['Rendez-vous à venir', 'Upcoming appointments'],
    kind: 'pending',
    scope: 'now',
    definition: "Rendez-vous confirmés dont l'heure n'est pas encore passée.",
    items: consultations(
      ({ status, startsAt }, { clock }) => status === 'confirmed' && startsAt > clock.now(),
    ),
  },
  {
    code: 'c_cancelled',
    label: ['Rendez-vous annulés ou manqués', 'Appointments cancelled or missed'],
    kind: 'cancelled',
    scope: 'period',
    definition: "Rendez-vous annulés, et ceux où le patient n'est pas venu, au jour prévu.",
    items: consultations(({ status }) => status === 'cancelled' || status === 'no_show'),
  },
];

/**
 * A signed report is dated by its signature, a draft by its creation. The appointment goes along
 * so that the entry can lead to it.
 */
const reports =
  (status: 'DRAFT' | 'SIGNED'): Indicator['items'] =>
  ({ tables }, userId) =>
    tables.consultationReports
      .where((report) => report.practitionerUserId === userId && report.status === status)
      .map(({ patientId, appointmentId, createdAt, signedAt }) =>
        forPatient(tables, patientId, signedAt ?? createdAt, { appointmentId }),
      );

export const reportFigures: Indicator[] = [
  {
    code: 'r_to_sign',
    label: ['Comptes rendus à signer', 'Reports to sign'],
    kind: 'action',
    scope: 'now',
    definition: 'Comptes rendus de consultation commencés et pas encore signés.',
    items: reports('DRAFT'),
  },
  {
    code: 'r_signed',
    label: ['Comptes rendus signés', 'Signed reports'],
    kind: 'validated',
    scope: 'period',
    definition: 'Comptes rendus de consultation, au jour de leur signature.',
    items: reports('SIGNED'),
  },
];
