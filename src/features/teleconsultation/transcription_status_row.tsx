import IcRoundPause from '~icons/ic/round-pause';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import IcRoundSubtitles from '~icons/ic/round-subtitles';
import IcRoundSubtitlesOff from '~icons/ic/round-subtitles-off';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { useWording, type Wording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { isWritten, type TranscriptionState } from './transcription_state';
import styles from './transcription_status_row.module.css';

/** What has come of the question about the transcript. */
function transcriptionStatus(state: TranscriptionState): Wording {
  const { willTranscribe, isOffered, ownDecision, otherDecision } = state;
  if (willTranscribe) return ['Transcription acceptée des deux côtés', 'Transcription accepted by both'];
  if (isOffered && ownDecision === true && otherDecision == null)
    return ["Transcription : en attente de l'autre personne", 'Transcription: waiting for the other person'];
  return ['Consultation sans transcription', 'Consultation without transcription'];
}

interface TranscriptionStatusRowProps {
  state: TranscriptionState;
  /** A pause or its end is on its way. */
  busy: boolean;
  disabled: boolean;
  onTogglePause: () => void;
}

export function TranscriptionStatusRow({
  state,
  busy,
  disabled,
  onTogglePause,
}: TranscriptionStatusRowProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const isPaused = state.transcriptStatus === 'PAUSED';
  const { willTranscribe } = state;
  return (
    <div className={styles.row} style={toneStyle(willTranscribe ? 'green' : 'grey')}>
      {willTranscribe ? <IcRoundSubtitles /> : <IcRoundSubtitlesOff />}
      <p role="status">{text(transcriptionStatus(state))}</p>
      {isWritten(state) && (
        <TextButton
          icon={isPaused ? <IcRoundPlayArrow /> : <IcRoundPause />}
          label={isPaused ? pickLocalized('Reprendre', 'Resume') : 'Pause'}
          busy={busy}
          disabled={disabled}
          onPress={onTogglePause}
        />
      )}
    </div>
  );
}
