import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineHelpOutline from '~icons/ic/outline-help-outline';
import { sessionProvider } from '../../core/account/session';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AppointmentCard } from './appointment_card';
import { type Appointment, appointmentsProvider, renewAppointments } from './appointments';
import { BookOrConsultButtons } from './book_or_consult_buttons';
import { UpcomingConsultationsPanel } from './upcoming_consultations_panel';
import { useAppointmentNames } from './use_appointment_names';

/** All appointments of a person, and the way to a new one. */
export function MyAppointmentsTab() {
  const pickLocalized = usePickLocalized();
  return (
    <AppointmentsPage title={pickLocalized('Mes rendez-vous', 'My appointments')} practitionerUserId={null}>
      <BottomBar>
        <BookOrConsultButtons />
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
  practitionerUserId: string | null;
  children?: ReactNode;
}

function AppointmentsPage({ title, practitionerUserId, children }: AppointmentsPageProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const appointments = useQuery(appointmentsProvider(practitionerUserId));
  const namesOf = useAppointmentNames(appointments.data ?? []);
  const draw = (appointment: Appointment) => (
    <AppointmentCard key={appointment.id} appointment={appointment} names={namesOf(appointment)} />
  );
  return (
    <SimplePage
      title={title}
      action={{
        label: pickLocalized('Aide', 'Help'),
        icon: <IcOutlineHelpOutline />,
        onPress: () => void pushView(<ConsultationKindsHelp />, 'dialog'),
      }}
      onRefresh={() => renewAppointments(holders)}
    >
      {appointments.data?.filter(isExpiring).map(draw)}
      <UpcomingConsultationsPanel />
      <AsyncContent
        of={appointments}
        isEmpty={(list) => list.length === 0}
        empty={pickLocalized('Aucun rendez-vous.', 'No appointments.')}
      >
        {(list) => list.filter((appointment) => !isExpiring(appointment)).map(draw)}
      </AsyncContent>
      {children}
    </SimplePage>
  );
}

/** A request for right now ends after minutes: it stands above everything else. */
const isExpiring = ({ immediate, status }: Appointment) => immediate && status === 'requested';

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
