import { type QueryClient, QueryObserver, queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import type { RefusalCode } from '../../../contract/refusal_code';
import { BackendException } from '../../core/errors/backend_exception';
import { refusalText } from '../../core/errors/refusal';
import { showMessageSnack } from '../../core/navigation/snack';
import { microphoneRefusal } from '../../core/platform/sound_recorder';
import { currentLanguage } from '../../core/text/language';
import { wordingIn } from '../../core/text/wording';
import { showBackendErrorSnack } from '../../core/ui/dialogs/backend_error_snack';
import { loadCallClient } from '../calls/room/call_client';
import type { Place } from '../calls/room/call_room';
import { ConsultationRecordsRepository } from './consultation_records_repository';
import { heldAppointmentProvider } from './held_appointment';
import { openConsultations } from './open_consultations';
import { absent, isPresent, listeningOf, type Presence } from './presence';
import { TranscriptAudioStreamer } from './transcript_audio_streamer';
import { isCalledOff, isOver, type TranscriptionState } from './transcription_state';
import { upcomingConsultationsProvider } from './upcoming_consultations';

const pauseBetweenReads = 5_000;
/** Without a transcript only the appointment itself says that the professional has ended the consultation. */
const pauseBetweenLooks = 15_000;

let openings = 0;

/** Each opening begins with a new answer: an old one would show a question or a text that no longer stands. */
const newStateProvider = (appointmentId: string) =>
  queryOptions({
    queryKey: ['transcription_state', appointmentId, ++openings],
    queryFn: () => ConsultationRecordsRepository.transcriptionState(appointmentId),
    gcTime: 0,
  });

const isRefusedWith = (failure: unknown, ...codes: RefusalCode[]): boolean =>
  codes.some((code) => refusalText(failure).includes(code));

export type Teleconsultation = ReturnType<typeof createTeleconsultation>;

/**
 * One consultation on this phone, from the moment its page opens until it closes. It goes on below other pages: the
 * transcript must stop there too when the other side pauses it.
 */
export function createTeleconsultation(appointmentId: string, holders: QueryClient) {
  const transcriptionStateProvider = newStateProvider(appointmentId);
  const appointmentProvider = heldAppointmentProvider(appointmentId);
  const presence = create<Presence>(() => absent);
  let isOpen = true;
  let streamer: TranscriptAudioStreamer | null = null;
  let lastWords: Promise<void> | undefined;
  /** The professional's phone has asked for the transcript, and needn't do so again. */
  let hasAskedForTranscript = false;
  let wasOver = false;
  let hasBegun = false;

  const readState = () => holders.getQueryData(transcriptionStateProvider.queryKey);
  const readAppointment = () => holders.getQueryData(appointmentProvider.queryKey);

  /** Also drops the answers of reads that began earlier. */
  async function storeState(change: (state: TranscriptionState) => TranscriptionState) {
    await holders.cancelQueries(transcriptionStateProvider);
    holders.setQueryData(transcriptionStateProvider.queryKey, (state) => state && change(state));
  }

  const refreshTranscriptionState = () => holders.refetchQueries(transcriptionStateProvider);

  function startTranscriptStreaming(): TranscriptAudioStreamer {
    return new TranscriptAudioStreamer((block, offset) =>
      ConsultationRecordsRepository.uploadTranscriptAudio(appointmentId, block, offset),
    );
  }

  async function listen(by: TranscriptAudioStreamer, microphone: MediaStreamTrack | null) {
    try {
      await by.listenTo(microphone);
    } catch (failure) {
      const isRefused = await microphoneRefusal(failure);
      if (streamer !== by) return;
      // Who has said no is asked again when she joins again; anything else may have passed by the next read.
      if (!isRefused) {
        streamer = null;
        return by.stop();
      }
      showMessageSnack(
        wordingIn(currentLanguage(), [
          'Micro refusé : votre voix ne sera pas transcrite.',
          'Microphone denied: your voice will not be transcribed.',
        ]),
      );
    }
  }

  function endTranscriptStreaming() {
    const ended = streamer;
    streamer = null;
    if (ended) lastWords = ended.finish();
  }

  /** Lets the microphone do what the consultation allows now. */
  function followVoice() {
    const { microphone } = presence.getState();
    const listening = listeningOf(readState(), presence.getState());
    if (listening === 'off') endTranscriptStreaming();
    if (listening === 'muted') void streamer?.flush();
    if (listening === 'on') streamer ??= startTranscriptStreaming();
    streamer?.setPaused(listening !== 'on');
    if (streamer && listening === 'on') void listen(streamer, microphone);
  }

  /** The other side may agree to the transcript only once both are talking. */
  function followConsent() {
    const state = readState();
    const isDue = state?.isPractitioner && state.willTranscribe && state.transcriptId == null;
    if (!isDue || hasAskedForTranscript || !isPresent(presence.getState())) return;
    startTranscription().then(refreshTranscriptionState, () => {
      hasAskedForTranscript = false;
    });
  }

  const leaveRoom = () => presence.setState({ room: null, microphone: null });

  /** When the professional ends the consultation nobody stays alone with an open camera. */
  function followEnd() {
    const isNow = isOver(readState(), readAppointment());
    const isNewlyOver = isNow && !wasOver;
    // One that was put off begins again at its new time.
    wasOver = isNow;
    if (!isNewlyOver || !presence.getState().room) return;
    leaveRoom();
    // It hasn't been held then, and the page says what has become of it.
    if (isCalledOff(readAppointment())) return;
    showMessageSnack(
      wordingIn(currentLanguage(), ['La consultation est terminée.', 'The consultation has ended.']),
    );
  }

  function followPatient() {
    const patientId = readAppointment()?.patient_id;
    if (!patientId || !readState()?.isPractitioner) return;
    hasBegun ||= isPresent(presence.getState());
    if (hasBegun && isOpen && !wasOver) openConsultations.set(patientId, appointmentId);
    else if (openConsultations.get(patientId) === appointmentId) openConsultations.delete(patientId);
  }

  const follow = () => {
    followVoice();
    followConsent();
    followEnd();
    followPatient();
  };

  /** Where it can't be had the consultation goes on without. */
  async function startTranscription() {
    hasAskedForTranscript = true;
    try {
      const answer = await ConsultationRecordsRepository.startTranscription(appointmentId);
      presence.setState({ serverTranscribes: answer.server_transcription === true });
    } catch (failure) {
      const isGoingOn = isRefusedWith(
        failure,
        'STT_PROVIDER_NOT_CONFIGURED',
        'BACKEND_NOT_CONFIGURED',
        'TRANSCRIPTION_NOT_CONSENTED',
      );
      if (!isGoingOn) throw failure;
      if (isOpen) showBackendErrorSnack(failure);
    }
  }

  async function joinTeleconsultation() {
    const answer = await ConsultationRecordsRepository.joinAppointment(appointmentId).catch((failure) => {
      if (isRefusedWith(failure, 'CALL_PROVIDER_NOT_CONFIGURED', 'BACKEND_NOT_CONFIGURED')) return null;
      throw failure;
    });
    if (!isOpen) return;
    const { url, token } = answer ?? {};
    if (typeof url !== 'string' || typeof token !== 'string') {
      presence.setState({ isWithoutCallService: true });
      return;
    }
    presence.setState({
      room: { url, token, isAudioOnly: answer?.mode === 'AUDIO' },
      isWithoutCallService: false,
      serverTranscribes: answer?.server_transcription === true,
      microphone: null,
    });
  }

  return {
    transcriptionStateProvider,
    appointmentProvider,
    presence,
    refreshTranscriptionState,
    isOpen: () => isOpen,

    /** Follows the consultation until the answer is called. */
    open() {
      const observed = { ...transcriptionStateProvider, refetchInterval: pauseBetweenReads };
      const observer = new QueryObserver(holders, observed);
      const stopWatching = observer.subscribe(follow);
      const looked = { ...appointmentProvider, refetchInterval: pauseBetweenLooks };
      const lookout = new QueryObserver(holders, looked);
      const stopLooking = lookout.subscribe(follow);
      const stopFollowing = presence.subscribe((now) => {
        // Another application may lie over this one while they talk.
        observer.setOptions({ ...observed, refetchIntervalInBackground: isPresent(now) });
        lookout.setOptions({ ...looked, refetchIntervalInBackground: isPresent(now) });
        follow();
      });
      return () => {
        isOpen = false;
        followPatient();
        stopWatching();
        stopLooking();
        stopFollowing();
        streamer?.stop();
      };
    },

    async startOrJoinTeleconsultation() {
      // It is large, and comes while the backend is asked.
      void loadCallClient().catch(() => {});
      if (readState()?.isPractitioner) {
        await ConsultationRecordsRepository.startAppointment(appointmentId).catch((failure) => {
          if (!isRefusedWith(failure, 'INVALID_APPOINTMENT_TRANSITION')) throw failure;
        });
        const { willTranscribe, transcriptId } =
          await ConsultationRecordsRepository.transcriptionState(appointmentId);
        if (willTranscribe && transcriptId == null) await startTranscription();
      }
      await joinTeleconsultation();
    },

    /** The way back into a room that the call server has closed; a consultation that is over ends here instead. */
    async renewPlace(): Promise<Place> {
      await Promise.all([refreshTranscriptionState(), holders.refetchQueries(appointmentProvider)]);
      const { url, token } = await ConsultationRecordsRepository.joinAppointment(appointmentId);
      if (!url || !token) throw new BackendException(503, 'CALL_PROVIDER_NOT_CONFIGURED');
      return { url, token };
    },

    /** She has hung up: nothing more is heard until she joins again. */
    leaveRoom,

    async toggleTranscriptPause() {
      const { transcriptId, transcriptStatus } = readState() ?? {};
      if (!transcriptId) return;
      const pause = transcriptStatus !== 'PAUSED';
      presence.setState({ isPausing: pause });
      try {
        const status = await ConsultationRecordsRepository.pauseTranscript(transcriptId, pause);
        await storeState((state) => ({ ...state, transcriptStatus: status }));
      } finally {
        presence.setState({ isPausing: false });
      }
    },

    async decideTranscriptionConsent(
      answer: Omit<Parameters<typeof ConsultationRecordsRepository.decideTranscription>[0], 'appointmentId'>,
    ) {
      const decided = await ConsultationRecordsRepository.decideTranscription({ ...answer, appointmentId });
      await storeState(() => decided);
    },

    async endTeleconsultation(summary: string) {
      presence.setState(absent);
      await lastWords;
      await ConsultationRecordsRepository.completeAppointment(appointmentId, summary);
      // Her home page would tell that somebody waits for her.
      void holders.invalidateQueries(upcomingConsultationsProvider);
    },
  };
}
