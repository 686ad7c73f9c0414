import { isWritten, type TranscriptionState } from './transcription_state';

/** The room of a consultation, and the token that lets this phone in. */
export interface MediaRoom {
  url: string;
  token: string;
  isAudioOnly: boolean;
}

/** This phone's own part in a consultation. */
export interface Presence {
  /** None before joining and after hanging up. */
  room: MediaRoom | null;
  /** There is no call service: both sides talk in another way, and the transcript goes on. */
  isWithoutCallService: boolean;
  /** The operator listens in the room itself. */
  serverTranscribes: boolean;
  /** What the room hears of this phone; none while she has muted herself. */
  microphone: MediaStreamTrack | null;
  /** A pause has been asked for, and the backend hasn't answered yet. */
  isPausing: boolean;
}

export const absent: Presence = {
  room: null,
  isWithoutCallService: false,
  serverTranscribes: false,
  microphone: null,
  isPausing: false,
};

export const isPresent = ({ room, isWithoutCallService }: Presence): boolean =>
  room != null || isWithoutCallService;

/**
 * Whether this phone sends its sound to the transcript. While it is paused what waits to be sent is dropped as well;
 * somebody who mutes herself has said aloud what came before.
 */
export function listeningOf(
  state: TranscriptionState | undefined,
  presence: Presence,
): 'on' | 'muted' | 'paused' | 'off' {
  if (!state?.willTranscribe || !isWritten(state)) return 'off';
  if (!isPresent(presence) || presence.serverTranscribes) return 'off';
  if (presence.isPausing || state.transcriptStatus === 'PAUSED') return 'paused';
  return presence.room && !presence.microphone ? 'muted' : 'on';
}
