import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import { Spinner } from '../pages/spinner';
import styles from './quick_action_tile.module.css';

interface QuickActionTileProps {
  icon: ReactNode;
  label: string;
  tone: Tone;
  busy?: boolean;
  onPress: () => void;
}

/** One of a grid of tools: an icon over its name. */
export const QuickActionTile = ({ icon, label, tone, busy = false, onPress }: QuickActionTileProps) => (
  <button
    type="button"
    className={styles.tile}
    style={toneStyle(tone)}
    aria-busy={busy || undefined}
    onClick={onPress}
  >
    <span className={styles.icon} aria-hidden="true">
      {busy ? <Spinner /> : icon}
    </span>
    <span className={styles.label}>{label}</span>
  </button>
);
