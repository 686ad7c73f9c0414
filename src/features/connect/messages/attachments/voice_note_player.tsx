import { useEffect, useRef, useState } from 'react';
import IcRoundPause from '~icons/ic/round-pause';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import { getServiceApi } from '../../../../core/backend/service_api';
import { refusalSentences } from '../../../../core/errors/refusal';
import { usePickLocalized } from '../../../../core/text/language';
import { useWording, type Wording } from '../../../../core/text/wording';
import { IconButton } from '../../../../core/ui/buttons/icon_button';
import { Spinner } from '../../../../core/ui/pages/spinner';
import { formatClipDuration } from '../clip_duration';
import type { VoiceAttachment } from '../connect_service';
import { scanRefusals } from './scan_refusals';
import styles from './voice_note_player.module.css';

const notYetAvailable: Wording = [
  "L'écoute des messages vocaux n'est pas encore disponible sur ce serveur.",
  'Listening to voice messages is not yet available on this server.',
];

const whyNotPlayed = refusalSentences(
  {
    ...scanRefusals,
    BACKEND_NOT_CONFIGURED: notYetAvailable,
    STORAGE_NOT_CONFIGURED: notYetAvailable,
  },
  () => [
    'Lecture impossible. Vérifiez la connexion et réessayez.',
    'Cannot play. Check the connection and try again.',
  ],
);

/** The one that can be heard; another one takes its place. */
let heard: HTMLAudioElement | null = null;

interface VoiceNotePlayerProps {
  attachment: VoiceAttachment;
}

/** A received or sent voice note in its bubble. */
export function VoiceNotePlayer({ attachment: { id, durationMs } }: VoiceNotePlayerProps) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const player = useRef<HTMLAudioElement | null>(null);
  const [state, setState] = useState<'paused' | 'loading' | 'playing'>('paused');
  const [failure, setFailure] = useState<unknown>(null);

  const release = () => {
    const audio = player.current;
    player.current = null;
    audio?.pause();
    audio?.removeAttribute('src');
    setState('paused');
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a page that is left or covered falls silent
  useEffect(() => release, []);

  const play = async () => {
    const audio = player.current ?? new Audio();
    player.current = audio;
    if (!audio.src) {
      const { url } = await getServiceApi(`/attachments/${id}/link`);
      if (player.current !== audio) return;
      audio.onplaying = () => setState('playing');
      audio.onpause = () => setState('paused');
      audio.src = url;
    }
    if (heard !== audio) heard?.pause();
    heard = audio;
    await audio.play();
  };

  const toggleVoicePlayback = async () => {
    if (state === 'loading') return;
    if (state === 'playing') return player.current?.pause();
    setState('loading');
    setFailure(null);
    const asked = play();
    const audio = player.current;
    try {
      await asked;
    } catch (reason) {
      // Whoever pauses or leaves while it is loading has had no failure. Another try asks for a new link.
      if (player.current !== audio || (reason as Error).name === 'AbortError') return;
      release();
      setFailure(reason);
    }
  };

  const buttons = {
    paused: { label: pickLocalized('Écouter', 'Play'), icon: <IcRoundPlayArrow /> },
    loading: { label: pickLocalized('Chargement…', 'Loading…'), icon: <Spinner /> },
    playing: { label: 'Pause', icon: <IcRoundPause /> },
  };
  return (
    <div className={styles.player}>
      <IconButton {...buttons[state]} onPress={toggleVoicePlayback} />
      <span>
        {pickLocalized('Message vocal', 'Voice message')} · {formatClipDuration(durationMs)}
      </span>
      {failure !== null && (
        <p role="alert" className={styles.failure}>
          {wording(whyNotPlayed(failure))}
        </p>
      )}
    </div>
  );
}
