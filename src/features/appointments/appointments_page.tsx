import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineHelpOutline from '~icons/ic/outline-help-outline';
import { useOnboardingState } from '../../core/account/onboarding';
import { sessionProvider } from '../../core/account/session';
import { push, pushView } from '../../core/navigation/page_stack';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { CardGroup, CardGroups } from '../../core/ui/lists/card_groups';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import { AppointmentCard } from './appointment_card';
import { groupAppointments } from './appointment_groups';
import { type Appointment, myAppointmentsProvider, renewAppointments } from './appointments';
import { BookOrConsultButtons } from './book_or_consult_buttons';
import { practitionerWeekProvider } from './free_slots';
import { UpcomingConsultationsPanel } from './upcoming_consultations_panel';
import { useAppointmentNames } from './use_appointment_names';

/** All appointments of a person, and the way to a new one. */
export function MyAppointmentsTab() {
  const pickLocalized = usePickLocalized();
  return (
    <AppointmentsPage title={pickLocalized('Mes rendez-vous', 'My appointments')} practitionerUserId={null} />
  );
}

/** The appointments that patients have with a professional. */
export function ProfessionalSchedulePage() {
  const pickLocalized = usePickLocalized();
  const userId = sessionProvider((session) => session.userId);
  return <AppointmentsPage title={pickLocalized('Mon agenda', 'My schedule')} practitionerUserId={userId} />;
}

interface AppointmentsPageProps {
  title: string;
  /** Whose patients come; without one they are the person's own appointments, and she can book another one. */
  practitionerUserId: string | null;
}

function AppointmentsPage({ title, practitionerUserId }: AppointmentsPageProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const userId = sessionProvider((session) => session.userId);
  // Among a professional's own appointments stand those with her patients.
  const onboarding = useOnboardingState();
  const seesPatients = onboarding?.proStatus != null;
  // Only a doctor's file tells when patients can come.
  const isBookable = seesPatients && onboarding.accountKind === 'DOCTOR';
  const { data: appointments, ...read } = useQuery(myAppointmentsProvider(practitionerUserId));
  const week = useQuery({
    ...practitionerWeekProvider(userId ?? ''),
    enabled: isBookable && appointments?.length === 0,
  });
  const isClosed = week.data?.length === 0;
  const upcoming = useQuery(upcomingConsultationsProvider);
  // What can be joined stands above the others: nothing is shown before that is known, or can't be.
  const isOrderKnown = upcoming.isFetched || upcoming.failureCount > 0;
  const groups =
    appointments &&
    isOrderKnown &&
    groupAppointments(appointments, { userId, upcoming: upcoming.data, now: serverNow() });
  return (
    <SimplePage
      title={title}
      action={{
        label: pickLocalized('Aide', 'Help'),
        icon: <IcOutlineHelpOutline />,
        onPress: () => void pushView(<ConsultationKindsHelp />, 'dialog'),
      }}
      onRefresh={() => renewAppointments(holders)}
      wide={practitionerUserId !== null}
    >
      {!appointments && read.isError && <UpcomingConsultationsPanel />}
      <AsyncContent
        of={{ ...read, data: groups || undefined }}
        isEmpty={(found) => Object.values(found).every((group) => group.length === 0)}
        empty={pickLocalized('Aucun rendez-vous.', 'No appointments.')}
        emptyHint={
          isClosed
            ? pickLocalized(
                'Les patients ne peuvent pas encore vous demander un rendez-vous : indiquez vos jours et vos heures.',
                "Patients can't ask you for an appointment yet: say on which days and at what hours you see them.",
              )
            : seesPatients
              ? pickLocalized(
                  "Les demandes de vos patients s'affichent ici.",
                  "Your patients' requests appear here.",
                )
              : pickLocalized(
                  "Choisissez un médecin, un jour et une heure : votre demande s'affiche ici, avec sa réponse.",
                  'Choose a doctor, a day and a time: your request appears here, with their answer.',
                )
        }
        emptyAction={
          isClosed && (
            <TonalButton
              label={pickLocalized('Ouvrir mon dossier', 'Open my file')}
              onPress={() => push('/application?times')}
            />
          )
        }
      >
        {({ now, awaitingAnswer, coming, calledOff, past }) => (
          <CardGroups>
            <Group title={pickLocalized('Maintenant', 'Now')} appointments={now} />
            <Group
              title={pickLocalized('Attend votre réponse', 'Waiting for your answer')}
              appointments={awaitingAnswer}
            />
            <Group
              title={pickLocalized('Consultations à venir', 'Upcoming consultations')}
              appointments={coming}
            />
            <Group
              title={pickLocalized('Rendez-vous annulés', 'Cancelled appointments')}
              appointments={calledOff}
            />
            <Group title={pickLocalized('Consultations passées', 'Past consultations')} appointments={past} />
          </CardGroups>
        )}
      </AsyncContent>
      {practitionerUserId === null && (
        <BottomBar>
          <BookOrConsultButtons isLater={!!groups && groups.now.length + groups.awaitingAnswer.length > 0} />
        </BottomBar>
      )}
    </SimplePage>
  );
}

function Group({ title, appointments }: { title: string; appointments: readonly Appointment[] }) {
  const namesOf = useAppointmentNames(appointments);
  return (
    <CardGroup title={title}>
      {appointments.map((appointment) => (
        <AppointmentCard key={appointment.id} appointment={appointment} names={namesOf(appointment)} />
      ))}
    </CardGroup>
  );
}

function ConsultationKindsHelp() {
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={pickLocalized('Appel vidéo ou consultation ?', 'Video call or consultation?')}>
      <p>
        {pickLocalized(
          "Appel vidéo (Connect) : une simple conversation, comme sur une messagerie. Rien n'est ajouté au dossier.",
          'Video call (Connect): a simple conversation, like a messaging app. Nothing is added to the record.',
        )}
      </p>
      <p>
        {pickLocalized(
          "Consultation vidéo : un acte médical. Elle est rattachée au dossier du patient, avec son accord : compte rendu signé, transcription si le patient l'accepte, ordonnance, examens et suivi.",
          "Video consultation: a medical act. It is linked to the patient's record, with their consent: signed report, transcription if the patient agrees, prescription, tests and follow-up.",
        )}
      </p>
    </DialogFrame>
  );
}
