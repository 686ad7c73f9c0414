import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineHelpOutline from '~icons/ic/outline-help-outline';
import IcRoundAdd from '~icons/ic/round-add';
import { useOnboardingState } from '../../core/account/onboarding';
import { sessionProvider } from '../../core/account/session';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { labelled } from '../../core/text/wording';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { LeadDown } from '../../core/ui/pages/lead_down';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AppointmentCard } from './appointment_card';
import {
  type Appointment,
  awaitingAnswerOf,
  myAppointmentsProvider,
  renewAppointments,
  zoneAtPractice,
} from './appointments';
import { BookOrConsultButtons, useWayToDoctor } from './book_or_consult_buttons';
import { practitionerWeekProvider } from './free_slots';
import { UpcomingConsultationsList } from './upcoming_consultations_list';
import { useAppointmentNames } from './use_appointment_names';

/** All appointments of a person, and the way to a new one. */
export function MyAppointmentsTab() {
  const pickLocalized = usePickLocalized();
  const wayToDoctor = useWayToDoctor();
  return (
    <AppointmentsPage title={pickLocalized('Mes rendez-vous', 'My appointments')} practitionerUserId={null}>
      <BookOrConsultButtons />
      <BottomBar>
        <PrimaryButton
          icon={<IcRoundAdd />}
          label={pickLocalized('Prendre rendez-vous', 'Book an appointment')}
          busy={wayToDoctor.isChecking('/appointment-book')}
          onPress={() => wayToDoctor.go('/appointment-book')}
        />
      </BottomBar>
    </AppointmentsPage>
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
  /** Whose patients come; without one they are the person's own appointments. */
  practitionerUserId: string | null;
  /** Stands above the lists. */
  children?: ReactNode;
}

function AppointmentsPage({ title, practitionerUserId, children }: AppointmentsPageProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const userId = sessionProvider((session) => session.userId);
  // Among a professional's own appointments stand those with her patients.
  const onboarding = useOnboardingState();
  const seesPatients = onboarding?.proStatus != null;
  // Only a doctor's file tells when patients can come.
  const isBookable = seesPatients && onboarding.accountKind === 'DOCTOR';
  const read = useQuery(myAppointmentsProvider(practitionerUserId));
  const week = useQuery({
    ...practitionerWeekProvider(userId ?? ''),
    enabled: isBookable && read.data?.length === 0,
  });
  const isClosed = week.data?.length === 0;
  /** Both lists may lie open, one above the other, and hold the same appointment. */
  const placeOf = ({ id }: Appointment) => `${practitionerUserId ?? 'own'}-${id}`;
  return (
    <SimplePage
      title={title}
      icons={
        <IconButton
          label={pickLocalized('Appel vidéo ou consultation ?', 'Video call or consultation?')}
          icon={<IcOutlineHelpOutline />}
          onPress={() => void pushView(<ConsultationKindsHelp />, 'dialog')}
        />
      }
      onRefresh={() => renewAppointments(holders)}
      wide={practitionerUserId != null}
    >
      <FirstToAnswer of={awaitingAnswerOf(userId, read.data ?? [])} placeOf={placeOf} />
      {children}
      <UpcomingConsultationsList />
      <AsyncContent
        of={read}
        isEmpty={(found) => found.length === 0}
        empty={pickLocalized('Aucun rendez-vous.', 'No appointments.')}
        emptyHint={
          isClosed
            ? pickLocalized(
                'Les patients ne peuvent pas encore vous demander un rendez-vous : indiquez vos jours et vos heures.',
                "Patients can't ask you for an appointment yet: say on which days and at what hours you see them.",
              )
            : seesPatients || practitionerUserId != null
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
        {(appointments) => <Cards appointments={appointments} placeOf={placeOf} />}
      </AsyncContent>
    </SimplePage>
  );
}

/** The id of an appointment's card on this page. */
type PlaceOf = (appointment: Appointment) => string;

function Cards({ appointments, placeOf }: { appointments: readonly Appointment[]; placeOf: PlaceOf }) {
  const namesOf = useAppointmentNames(appointments);
  return (
    <CardColumns inRows>
      {appointments.map((appointment) => (
        <div key={appointment.id} id={placeOf(appointment)} tabIndex={-1}>
          <AppointmentCard appointment={appointment} names={namesOf(appointment)} />
        </div>
      ))}
    </CardColumns>
  );
}

/** The latest appointments stand first: whoever waits for an answer today may stand far below. */
function FirstToAnswer({ of: [first], placeOf }: { of: readonly Appointment[]; placeOf: PlaceOf }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const names = useAppointmentNames(first ? [first] : []);
  if (!first) return null;
  const { mode, startsAt } = first;
  // Where it is says nothing about whom it is with.
  const who = names(first).slice(0, 2).find(Boolean);
  return (
    <LeadDown
      to={placeOf(first)}
      label={labelled(
        pickLocalized,
        ['Attend votre réponse', 'Waiting for your answer'],
        [who, format.moment(startsAt) + zoneAtPractice(format, mode, startsAt)].filter(Boolean).join(', '),
      )}
    />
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
