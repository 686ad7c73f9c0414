import { useQuery } from '@tanstack/react-query';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { displayName, representedPatientsProvider } from '../../core/account/represented_patients';
import { sessionProvider } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import type { Appointment } from './appointments';
import { askedDoctorsProvider } from './asked_doctors';

/**
 * With whom and for whom appointments are. They hold no names, so these are the ones that the person knows anyway: her
 * doctors and those whom she has asked, her children, her patients, and who awaits her in a teleconsultation. Where both
 * meet at the practice, it says where that is.
 */
export function useAppointmentNames(appointments: readonly Appointment[]) {
  const pickLocalized = usePickLocalized();
  const userId = sessionProvider((session) => session.userId);
  const isMySchedule = ({ practitionerUserId }: Appointment) => practitionerUserId === userId;
  const hasPatients = appointments.some(isMySchedule);
  const isPatient = !appointments.every(isMySchedule);
  const patients = useQuery({ ...authorisedPatientsProvider, enabled: hasPatients }).data;
  const doctors = useQuery({ ...myCareDoctorsProvider, enabled: isPatient }).data;
  const family = useQuery({ ...representedPatientsProvider, enabled: isPatient }).data;
  const asked = useQuery({ ...askedDoctorsProvider, enabled: isPatient }).data;
  const upcoming = useQuery({ ...upcomingConsultationsProvider, refetchInterval: false }).data;
  const otherIn = ({ id }: Appointment) => upcoming?.find((consultation) => consultation.id === id)?.other;

  return (appointment: Appointment): (string | null | undefined)[] => {
    const { patientId, practitionerUserId, mode } = appointment;
    if (isMySchedule(appointment))
      return [patients?.find((patient) => patient.patientId === patientId)?.label ?? otherIn(appointment)];
    const child = family?.find(({ patient_id }) => patient_id === patientId);
    const name = child && displayName(child);
    const own = doctors?.find((doctor) => doctor.memberUserId === practitionerUserId);
    const chosen = asked?.[practitionerUserId];
    return [
      name && pickLocalized(`Pour ${name}`, `For ${name}`),
      own?.fullName ?? chosen?.name ?? otherIn(appointment),
      mode === 'IN_PERSON' ? chosen?.place || own?.organization : null,
    ];
  };
}
