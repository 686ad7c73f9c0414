import type { ReactNode } from 'react';
import { usePickLocalized } from '../../core/text/language';
import { type Tone, toneStyle } from '../../core/text/tone';
import { countBadgeText } from '../../core/ui/facts/count_badge';
import styles from './home_tool_tile.module.css';

interface HomeToolTileProps {
  icon: ReactNode;
  label: string;
  tone: Tone;
  onPress: () => void;
  /** Fills the whole tile with its colour: the one tool that must be found at once. */
  highlighted?: boolean;
  /** The unread messages behind the tile. */
  unread?: number;
}

/** One cell of the grid of tools on the home page. */
export function HomeToolTile({ icon, label, tone, onPress, highlighted, unread = 0 }: HomeToolTileProps) {
  const pickLocalized = usePickLocalized();
  const badge = countBadgeText(unread);
  return (
    <button
      type="button"
      className={`${styles.tile} ${highlighted ? styles.highlighted : ''}`}
      style={toneStyle(tone)}
      onClick={onPress}
    >
      <span className={styles.icon} aria-hidden="true">
        {icon}
        {badge && <span className={styles.badge}>{badge}</span>}
      </span>
      <span className={styles.label}>{label}</span>
      {badge && (
        <span className={styles.unread}>
          {pickLocalized(`${badge} ${unread === 1 ? 'non lu' : 'non lus'}`, `${badge} unread`)}
        </span>
      )}
    </button>
  );
}
