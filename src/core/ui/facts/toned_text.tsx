import { type Tone, toneStyle } from '../../text/tone';
import styles from './toned_text.module.css';

/** How something stands, in its colour, where the words around it have none. */
export const TonedText = ({ tone, children }: { tone: Tone; children: string }) => (
  <span className={styles.toned} style={toneStyle(tone)}>
    {children}
  </span>
);
