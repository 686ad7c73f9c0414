import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcRoundEditNote from '~icons/ic/round-edit-note';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundLock from '~icons/ic/round-lock';
import IcRoundStop from '~icons/ic/round-stop';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { patientLocation } from '../../core/account/patient_location';
import { usePage } from '../../core/navigation/page_context';
import { popOrGo, push } from '../../core/navigation/page_stack';
import { AllergiesToAsk } from '../../core/patient/allergies_to_ask';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { showBackendErrorSnack } from '../../core/ui/dialogs/backend_error_snack';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SideBySide } from '../../core/ui/pages/side_by_side';
import { CallRoomPanel } from '../calls/room/call_room_panel';
import { type ConsentAnswer, ConsentCard } from './consent_card';
import { ConsultationEnd } from './consultation_end';
import type { HeldAppointment } from './consultation_records_repository';
import { isAtPractice } from './held_appointment';
import type { Teleconsultation } from './teleconsultation';
import { isAsked, isCalledOff, isOver, type TranscriptionState } from './transcription_state';
import { TranscriptionStatusRow } from './transcription_status_row';

/** What a button of the page has started. */
type Action = 'join' | 'pause' | 'end' | ConsentAnswer;

interface MeetingProps {
  appointmentId: string;
  consultation: Teleconsultation;
  state: TranscriptionState;
  appointment: HeldAppointment | null | undefined;
  /** Whom she meets. */
  other: string | undefined;
  /** Told in time only to the patient's side, which waits for it. */
  hasStarted: boolean;
}

/** What the two sides can do once they have come together here. */
export function Meeting({
  appointmentId,
  consultation,
  state,
  appointment,
  other,
  hasStarted,
}: MeetingProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const { room, isWithoutCallService } = consultation.presence();
  const [hasMet, setHasMet] = useState(false);
  const action = useMutation({
    mutationFn: ({ act }: { what: Action; act: () => Promise<unknown> }) => act(),
    onError: (failure) => consultation.isOpen() && showBackendErrorSnack(failure),
    // Also after a failure: only the answer may have been lost.
    onSettled: () => void consultation.refreshTranscriptionState(),
  });
  const running = action.isPending ? action.variables.what : null;
  const runTeleconsultAction = (what: Action, act: () => Promise<unknown>, onSettled?: () => void) =>
    !running && action.mutate({ what, act }, { onSettled });
  const isBusy = running != null;
  const { isPractitioner } = state;
  const isRemote = !isAtPractice(appointment);
  const isEnded = isOver(state, appointment);
  const isWaitingForAnswer = isRemote && isAsked(state) && !isEnded;

  async function end() {
    const isSure = await confirmAction({
      title: pickLocalized('Terminer la consultation ?', 'End the consultation?'),
      text: [
        isRemote
          ? pickLocalized(
              "L'appel et la transcription s'arrêtent ; le rapport s'ouvre ensuite.",
              'The call and transcription stop; the report opens next.',
            )
          : pickLocalized("Le rapport s'ouvre ensuite.", 'The report opens next.'),
        // Nobody can take it back, and the record would tell of a consultation that never was.
        isRemote &&
          !hasMet &&
          !isWithoutCallService &&
          pickLocalized(
            "Le patient n'est pas venu ? Ne terminez pas : proposez-lui une autre date dans votre agenda.",
            'The patient did not come? Do not end it: suggest another date in your schedule.',
          ),
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: pickLocalized('Terminer', 'End'),
    });
    if (!isSure) return;
    const summary = isRemote
      ? pickLocalized(
          'Téléconsultation terminée — voir le rapport de consultation.',
          'Teleconsultation ended — see the consultation report.',
        )
      : pickLocalized(
          'Consultation terminée — voir le rapport de consultation.',
          'Consultation ended — see the consultation report.',
        );
    // The report is due in any case; what went wrong has been told by then.
    runTeleconsultAction('end', () => consultation.endTeleconsultation(summary), openReportInstead);
  }

  /** Once she has ended the consultation the report is what is left to do. */
  const ReportButton = isEnded ? PrimaryButton : TextButton;

  function openReportInstead() {
    popOrGo(page, '/');
    void push(`/teleconsult/${appointmentId}/report`);
  }

  return (
    <SideBySide
      beside={
        <>
          {isPractitioner && !isWaitingForAnswer && (
            <>
              {/* Once she has hung up nobody can be asked any more. */}
              {!isEnded && appointment && <AllergiesToAsk patientId={appointment.patient_id} />}
              {!isEnded && (
                <OutlinedButton
                  danger
                  icon={<IcRoundStop />}
                  label={pickLocalized('Terminer la consultation', 'End the consultation')}
                  busy={running === 'end'}
                  disabled={isBusy && running !== 'end'}
                  onPress={end}
                />
              )}
              {!isCalledOff(appointment) && (
                <ReportButton
                  icon={<IcRoundEditNote />}
                  label={pickLocalized('Rédiger le rapport', 'Write the report')}
                  onPress={() => push(`/teleconsult/${appointmentId}/report`)}
                />
              )}
            </>
          )}
          {state.transcriptStatus === 'SEALED' && (
            <InfoNote icon={<IcRoundLock />} tone="grey">
              {pickLocalized(
                'La transcription est scellée : personne ne peut plus la modifier.',
                'The transcript is sealed: nobody can change it any more.',
              )}
            </InfoNote>
          )}
          {isPractitioner && !isWaitingForAnswer && appointment && (
            <TonalButton
              icon={<IcRoundFolderShared />}
              label={pickLocalized('Ouvrir le dossier', 'Open record')}
              onPress={() => push(patientLocation(appointment.patient_id, other ?? ''))}
            />
          )}
        </>
      }
    >
      {isWaitingForAnswer ? (
        <ConsentCard
          state={state}
          sending={typeof running === 'object' ? running : null}
          disabled={isBusy}
          onAnswer={(answer) =>
            runTeleconsultAction(answer, () => consultation.decideTranscriptionConsent(answer))
          }
        />
      ) : (
        isRemote && (
          <TranscriptionStatusRow
            state={state}
            busy={running === 'pause'}
            disabled={isBusy && running !== 'pause'}
            onTogglePause={() => runTeleconsultAction('pause', consultation.toggleTranscriptPause)}
          />
        )
      )}
      {!isRemote && !isEnded && (
        <InfoNote icon={<IcOutlineLocalHospital />} tone="blue">
          {pickLocalized(
            'Cette consultation se tient au cabinet.',
            'This consultation takes place in person.',
          )}
        </InfoNote>
      )}
      {room && (
        <CallRoomPanel
          key={room.token}
          serverUrl={room.url}
          accessToken={room.token}
          audioOnly={room.isAudioOnly}
          needsDetail
          renewPlace={consultation.renewPlace}
          onHangUp={consultation.leaveRoom}
          onMet={() => setHasMet(true)}
          onRetry={() => {
            consultation.leaveRoom();
            runTeleconsultAction('join', consultation.startOrJoinTeleconsultation);
          }}
          onMicrophoneChange={(_isOn, microphone) => consultation.presence.setState({ microphone })}
        />
      )}
      {isEnded && <ConsultationEnd isPractitioner={isPractitioner} appointment={appointment} />}
      {isRemote && !room && !isWaitingForAnswer && !isEnded && (
        <>
          {isWithoutCallService && (
            <InfoNote icon={<IcOutlineInfo />} tone="orange">
              {pickLocalized(
                "Le service d'appel vidéo n'est pas encore branché sur Tuvela. La transcription et le rapport fonctionnent déjà.",
                'The video call service is not yet connected to Tuvela. Transcripts and reports already work.',
              )}
            </InfoNote>
          )}
          {!isPractitioner && hasStarted && (
            <InfoNote icon={<IcRoundVideocam />} tone="green">
              {pickLocalized(
                'Le médecin a commencé la consultation : rejoignez-le.',
                'The doctor has started the consultation: join now.',
              )}
            </InfoNote>
          )}
          <PrimaryButton
            icon={<IcRoundVideocam />}
            label={
              isPractitioner
                ? pickLocalized('Commencer la consultation', 'Start the consultation')
                : pickLocalized('Rejoindre la consultation', 'Join the consultation')
            }
            busy={running === 'join'}
            disabled={isBusy && running !== 'join'}
            onPress={() => runTeleconsultAction('join', consultation.startOrJoinTeleconsultation)}
          />
          {!isPractitioner && (
            <p>
              {pickLocalized(
                "Rejoignez l'appel quand le médecin a commencé la consultation.",
                'Join the call once the doctor has started the consultation.',
              )}
            </p>
          )}
        </>
      )}
    </SideBySide>
  );
}
