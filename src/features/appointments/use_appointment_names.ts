import { useQueries, useQuery } from '@tanstack/react-query';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { displayName, representedPatientsProvider } from '../../core/account/represented_patients';
import { sessionProvider } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { privacyCentreProvider } from '../privacy/privacy';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import type { Appointment } from './appointments';
import { askedDoctorsProvider } from './asked_doctors';

/**
 * With whom and for whom appointments are. They hold no names, so these are the ones that the person knows anyway: her
 * doctors and those whom she has asked, her children, her patients, and who awaits her in a teleconsultation; a nurse
 * stands only among those who may see the record. Where both meet at the practice, it says where that is.
 */
export function useAppointmentNames(appointments: readonly Appointment[]) {
  const pickLocalized = usePickLocalized();
  const userId = sessionProvider((session) => session.userId);
  const isMySchedule = ({ practitionerUserId }: Appointment) => practitionerUserId === userId;
  const hasPatients = appointments.some(isMySchedule);
  const isPatient = !appointments.every(isMySchedule);
  const patients = useQuery({ ...authorisedPatientsProvider, enabled: hasPatients }).data;
  const doctors = useQuery({ ...myCareDoctorsProvider, enabled: isPatient });
  const family = useQuery({ ...representedPatientsProvider, enabled: isPatient });
  const asked = useQuery({ ...askedDoctorsProvider, enabled: isPatient });
  const upcoming = useQuery({ ...upcomingConsultationsProvider, refetchInterval: false });
  const otherIn = ({ id }: Appointment) =>
    upcoming.data?.find((consultation) => consultation.id === id)?.other;
  const doctorIn = ({ practitionerUserId }: Appointment) =>
    doctors.data?.find((doctor) => doctor.memberUserId === practitionerUserId);
  const childIn = ({ patientId }: Appointment) =>
    family.data?.find(({ patient_id }) => patient_id === patientId);
  const knownIn = (appointment: Appointment) =>
    doctorIn(appointment)?.fullName ??
    asked.data?.[appointment.practitionerUserId]?.name ??
    otherIn(appointment);

  const isRead = [doctors, family, asked, upcoming].every(({ isSuccess }) => isSuccess);
  const nameless = isRead ? appointments.filter((each) => !isMySchedule(each) && !knownIn(each)) : [];
  const records = new Set(nameless.map((each) => childIn(each)?.patient_id ?? null));
  const professionals = useQueries({
    queries: [...records].map((id) => ({
      ...privacyCentreProvider(id),
      staleTime: Number.POSITIVE_INFINITY,
    })),
  }).flatMap(({ data }) => data?.professionals ?? []);

  return (appointment: Appointment): (string | null | undefined)[] => {
    const { patientId, practitionerUserId, mode } = appointment;
    if (isMySchedule(appointment))
      return [patients?.find((patient) => patient.patientId === patientId)?.label ?? otherIn(appointment)];
    const child = childIn(appointment);
    const name = child && displayName(child);
    return [
      name && pickLocalized(`Pour ${name}`, `For ${name}`),
      knownIn(appointment) ?? professionals.find(({ user_id }) => user_id === practitionerUserId)?.name,
      mode === 'IN_PERSON'
        ? asked.data?.[practitionerUserId]?.place || doctorIn(appointment)?.organization
        : null,
    ];
  };
}
