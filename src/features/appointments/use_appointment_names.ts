import { useQueries, useQuery } from '@tanstack/react-query';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { displayName, representedPatientsProvider } from '../../core/account/represented_patients';
import { sessionProvider } from '../../core/account/session';
import { localTime } from '../../core/state/server_clock';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { professionalDirectory } from '../care_team/professional_directory';
import { privacyCentreProvider } from '../privacy/privacy';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import { type Appointment, isOver } from './appointments';
import { type AskedDoctor, askedDoctorsProvider, placeOf } from './asked_doctors';
import { practitionerWeekProvider } from './free_slots';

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

  const placeOfOthers = usePlaces(
    doctors.isPending ? [] : appointments.filter((each) => isComingToPractice(each) && !doctorIn(each)),
    asked.data ?? {},
  );
  const publishedPlace = usePublishedPlaces(
    appointments.filter((each) => isPatient && isComingToPractice(each)),
  );
  const placeIn = (appointment: Appointment) => {
    const doctor = doctorIn(appointment);
    const published = publishedPlace(appointment);
    if (published !== undefined) return published;
    if (doctor) return doctor.organization;
    return doctors.isPending || asked.isPending ? undefined : placeOfOthers(appointment);
  };
  const askForPlace = pickLocalized('Lieu : demandez au professionnel', 'Place: ask the professional');

  return (appointment: Appointment): (string | null | undefined)[] => {
    const { patientId, practitionerUserId } = appointment;
    if (isMySchedule(appointment))
      return [patients?.find((patient) => patient.patientId === patientId)?.label ?? otherIn(appointment)];
    const child = childIn(appointment);
    const name = child && displayName(child);
    const place = placeIn(appointment);
    return [
      name && pickLocalized(`Pour ${name}`, `For ${name}`),
      knownIn(appointment) ?? professionals.find(({ user_id }) => user_id === practitionerUserId)?.name,
      isComingToPractice(appointment) ? (place === null ? askForPlace : place) : null,
    ];
  };
}

const isComingToPractice = (appointment: Appointment): boolean =>
  appointment.mode === 'IN_PERSON' && !isOver(appointment);

/** Where a doctor has published that she consults on that day. Null where that may be several places, undefined where it is none. */
function usePublishedPlaces(appointments: readonly Appointment[]) {
  const ids = [...new Set(appointments.map((each) => each.practitionerUserId))];
  const weeks = useQueries({ queries: ids.map(practitionerWeekProvider) });
  return ({ practitionerUserId, startsAt }: Appointment): string | null | undefined => {
    const day = localTime(new Date(startsAt)).getDay() || 7;
    const places = weeks[ids.indexOf(practitionerUserId)]?.data?.flatMap(({ weekday, modes, facility }) =>
      weekday === day && (modes.length === 0 || modes.includes('IN_PERSON')) ? (facility ?? []) : [],
    );
    return new Set(places).size > 1 ? null : places?.[0];
  };
}

/**
 * Where doctors who don't follow the patient consult now: she may have left the hospital in which they were booked.
 * What the phone has kept of that only helps where nothing can be read. Null where nobody knows, undefined until then.
 */
function usePlaces(appointments: readonly Appointment[], asked: Record<string, AskedDoctor>) {
  const p_lang = useLanguage();
  const ids = [...new Set(appointments.map((each) => each.practitionerUserId))].filter((id) => asked[id]);
  const found = useQueries({
    queries: ids.map((id) => professionalDirectory(asked[id]?.name ?? '', { p_lang })),
  });
  return ({ practitionerUserId }: Appointment): string | null | undefined => {
    const read = found[ids.indexOf(practitionerUserId)];
    if (!read) return null;
    if (read.isError) return asked[practitionerUserId]?.place || null;
    const doctor = read.data?.doctors.find(({ user_id }) => user_id === practitionerUserId);
    return read.data && (doctor ? placeOf(doctor) : null);
  };
}
