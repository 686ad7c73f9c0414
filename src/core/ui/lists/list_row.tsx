import type { ReactNode } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './list_row.module.css';

interface ListRowProps {
  title: ReactNode;
  subtitle?: ReactNode;
  /** An icon or a picture in front. */
  leading?: ReactNode;
  /** Puts the icon in front into a tile of that colour. */
  tone?: Tone;
  /** Something to see at the end: a state, a time, a chevron. */
  trailing?: ReactNode;
  /** A control of its own at the end, beside the row's own action. */
  action?: ReactNode;
  onPress?: () => void;
  /** It can't be pressed now; something near it says why. */
  disabled?: boolean;
  /** Leads out of the application: a call, a mail, another site. */
  href?: string;
}

/** One line of a list: alone it is a card, in a card it is a line between others. */
export function ListRow({
  title,
  subtitle,
  leading,
  tone,
  trailing,
  action,
  onPress,
  disabled,
  href,
}: ListRowProps) {
  const content = (
    <>
      {leading && (
        <span className={tone ? styles.tile : styles.leading} aria-hidden={tone ? true : undefined}>
          {leading}
        </span>
      )}
      <span className={styles.texts}>
        <span className={styles.title}>{title}</span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {trailing && <span className={styles.trailing}>{trailing}</span>}
    </>
  );
  return (
    <div className={styles.row} style={tone && toneStyle(tone)}>
      {href && (
        <a className={styles.main} href={href}>
          {content}
        </a>
      )}
      {!href && onPress && (
        <button type="button" className={styles.main} disabled={disabled} onClick={onPress}>
          {content}
        </button>
      )}
      {!href && !onPress && <div className={styles.main}>{content}</div>}
      {action && <div className={styles.action}>{action}</div>}
    </div>
  );
}
