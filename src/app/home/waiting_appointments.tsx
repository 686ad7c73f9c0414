import { useQuery } from '@tanstack/react-query';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import { sessionProvider } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { type Appointment, awaitsPatient, zoneAtPractice } from '../../features/appointments/appointments';
import { consultationModeLabel } from '../../features/teleconsultation/consultation_modes';
import { familyAppointmentsProvider } from './home_appointments';
import type { PatientLine, PatientLines } from './patient_news';

/** What takes place only if she confirms it, for herself and for her children, and what a doctor hasn't answered yet. */
export function useWaitingAppointments(patientId: string): PatientLines {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const userId = sessionProvider((session) => session.userId) ?? '';
  const { data = [], isLoading } = useQuery({
    ...familyAppointmentsProvider(userId),
    // The card of the next one, which comes a little earlier, reads it at each showing.
    refetchOnMount: false,
  });
  const isAsked = ({ immediate, status }: Appointment) => immediate && status === 'requested';
  const isOwn = (appointment: Appointment) => appointment.patientId === patientId;
  const toConfirm = data.filter(awaitsPatient);
  // The page behind it names all of them.
  const shown = [
    ...data.filter(isAsked),
    toConfirm.find(isOwn),
    toConfirm.find((appointment) => !isOwn(appointment)),
  ].filter((appointment) => appointment !== undefined);
  const lineOf = (appointment: Appointment): PatientLine => {
    const icon = <IcRoundEventAvailable />;
    if (isAsked(appointment)) {
      return {
        icon,
        tone: 'orange',
        title: pickLocalized('Consultation immédiate demandée', 'Immediate consultation requested'),
        subtitle: pickLocalized('En attente de la réponse du médecin', "Waiting for the doctor's answer"),
        opens: `/consult-now?patient=${appointment.patientId}${isOwn(appointment) ? '' : '&acting'}`,
      };
    }
    const { startsAt, mode } = appointment;
    const time = format.time(startsAt) + zoneAtPractice(format, mode, startsAt);
    return {
      icon,
      tone: 'orange',
      title: isOwn(appointment)
        ? pickLocalized('Rendez-vous à confirmer', 'Appointment to confirm')
        : pickLocalized('À confirmer pour un proche', 'To confirm for a relative'),
      subtitle: [format.nearDay(startsAt), time, consultationModeLabel(pickLocalized, mode)].join(' • '),
      opens: '/appointments',
    };
  };
  return { isLoading, lines: shown.map(lineOf) };
}
