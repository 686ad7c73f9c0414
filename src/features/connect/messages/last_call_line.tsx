import type { ReactNode } from 'react';
import IcRoundCallMade from '~icons/ic/round-call-made';
import IcRoundCallMissed from '~icons/ic/round-call-missed';
import IcRoundCallReceived from '~icons/ic/round-call-received';
import IcRoundVideocam from '~icons/ic/round-videocam';
import type { CallSummary } from '../../../../contract/connect/messages';
import { usePickLocalized } from '../../../core/text/language';
import { formatClipDuration } from './clip_duration';
import styles from './last_call_line.module.css';

interface LastCallLineProps {
  call: CallSummary;
  /** How long the two have talked. */
  seconds?: number | null;
}

const unanswered = ['MISSED', 'DECLINED', 'BUSY', 'FAILED'];

/** What has become of a call, in one line. */
export function LastCallLine({ call: { mine, status, type }, seconds }: LastCallLineProps) {
  const pickLocalized = usePickLocalized();
  const isVideo = type === 'VIDEO';
  const isMissed = !mine && (status === 'MISSED' || status === 'DECLINED');
  const line = (icon: ReactNode, text: string) => (
    <span className={isMissed ? styles.missed : styles.line}>
      {icon}
      {isVideo && <IcRoundVideocam aria-hidden="true" />}
      <span className={styles.text}>
        {text}
        {seconds && seconds >= 1 ? ` · ${formatClipDuration(seconds * 1000)}` : null}
      </span>
    </span>
  );
  if (isMissed) {
    return line(
      <IcRoundCallMissed aria-hidden="true" />,
      isVideo
        ? pickLocalized('Appel vidéo manqué', 'Missed video call')
        : pickLocalized('Appel manqué', 'Missed call'),
    );
  }
  if (mine) {
    const isAnswered = !unanswered.includes(status);
    const placed = isVideo
      ? pickLocalized('Appel vidéo sortant', 'Outgoing video call')
      : pickLocalized('Appel sortant', 'Outgoing call');
    return line(
      <IcRoundCallMade aria-hidden="true" />,
      isAnswered ? placed : pickLocalized('Sans réponse', 'No answer'),
    );
  }
  return line(
    <IcRoundCallReceived aria-hidden="true" />,
    isVideo
      ? pickLocalized('Appel vidéo reçu', 'Incoming video call')
      : pickLocalized('Appel reçu', 'Incoming call'),
  );
}
