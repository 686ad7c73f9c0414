import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './icon_tile.module.css';

interface IconTileProps {
  icon: ReactNode;
  tone: Tone;
  size: number;
}

/** A filled square with a white icon, the mark of a kind of account or person. */
export const IconTile = ({ icon, tone, size }: IconTileProps) => (
  <span className={styles.tile} style={{ ...toneStyle(tone), fontSize: size }} aria-hidden="true">
    {icon}
  </span>
);
