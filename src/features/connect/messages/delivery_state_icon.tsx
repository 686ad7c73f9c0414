import type { ReactNode } from 'react';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundDoneAll from '~icons/ic/round-done-all';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundSchedule from '~icons/ic/round-schedule';
import { useWording, type Wording } from '../../../core/text/wording';
import type { DeliveryState } from './connect_service';
import styles from './delivery_state_icon.module.css';

const marks: Readonly<Record<DeliveryState, readonly [icon: ReactNode, wording: Wording]>> = {
  local: [<IcRoundSchedule key="local" />, ['En attente', 'Waiting']],
  sent: [<IcRoundCheck key="sent" />, ['Envoyé', 'Sent']],
  delivered: [<IcRoundDoneAll key="delivered" />, ['Distribué', 'Delivered']],
  read: [<IcRoundDoneAll key="read" />, ['Lu', 'Read']],
  failed: [<IcRoundErrorOutline key="failed" />, ['Non envoyé', 'Not sent']],
};

/** How far a message of the reader's own has got. */
export function DeliveryStateIcon({ state }: { state: DeliveryState }) {
  const wording = useWording();
  const [icon, words] = marks[state];
  return (
    <span className={styles.mark} data-state={state} role="img" aria-label={wording(words)}>
      {icon}
    </span>
  );
}
