import { useEffect, useState } from 'react';
import IcRoundDelete from '~icons/ic/round-delete';
import { longestVoiceNote } from '../../../../../contract/connect/messages';
import { usePickLocalized } from '../../../../core/text/language';
import { IconButton } from '../../../../core/ui/buttons/icon_button';
import { formatClipDuration } from '../clip_duration';
import type { VoiceNote } from './use_voice_note';
import styles from './voice_note_row.module.css';

/** Stands in the place of the text while a voice note is being recorded, and until it is sent or deleted. */
export function VoiceNoteRow({ of: { step, discard } }: { of: VoiceNote }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <IconButton
        label={pickLocalized('Annuler', 'Cancel')}
        icon={<IcRoundDelete />}
        disabled={step.name === 'keeping'}
        onPress={discard}
      />
      <VoiceNoteState step={step} />
    </>
  );
}

function VoiceNoteState({ step }: Pick<VoiceNote, 'step'>) {
  const pickLocalized = usePickLocalized();
  const [, setTick] = useState(0);
  const isRecording = step.name === 'recording';
  useEffect(() => {
    if (!isRecording) return;
    const ticking = setInterval(() => setTick((tick) => tick + 1), 500);
    return () => clearInterval(ticking);
  }, [isRecording]);

  if (step.name === 'recording') {
    const { recording } = step;
    return (
      <p className={styles.state}>
        <span className={styles.recording}>
          {pickLocalized('Enregistrement ', 'Recording ')}
          <span className={styles.time}>
            {formatClipDuration(recording.elapsed())} / {formatClipDuration(longestVoiceNote)}
          </span>
        </span>
        {recording.isSilent() && (
          <span role="status" className={styles.warning}>
            {pickLocalized(
              'Aucun son : une autre application utilise peut-être le micro.',
              'No sound: another application may be using the microphone.',
            )}
          </span>
        )}
      </p>
    );
  }
  if (step.name !== 'waiting' && step.name !== 'keeping') return null;
  const duration = formatClipDuration(step.note.duration);
  return (
    <p className={styles.state} role="status">
      {pickLocalized(`Message vocal · ${duration}`, `Voice message · ${duration}`)}
      {step.name === 'waiting' && <span>{pickLocalized('Pas encore envoyé', 'Not sent yet')}</span>}
    </p>
  );
}
