import { type ReactNode, useContext } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import { WhatAbout } from '../buttons/what_about';
import { WholeCodes } from '../facts/whole_codes';
import styles from './list_row.module.css';

export interface ListRowProps {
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
  /** It stands above what it names, as the first line of an `ItemCard` does. */
  isHeading?: boolean;
}

const heading = { role: 'heading', 'aria-level': 2 };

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
  isHeading,
}: ListRowProps) {
  const about = useContext(WhatAbout);
  const content = (
    <>
      {leading && (
        <span className={tone ? styles.tile : styles.leading} aria-hidden={tone ? true : undefined}>
          {leading}
        </span>
      )}
      <span className={styles.texts}>
        <span className={styles.title} {...(isHeading && !onPress && heading)}>
          <WholeCodes>{title}</WholeCodes>
        </span>
        {subtitle && (
          <span className={styles.subtitle}>
            <WholeCodes>{subtitle}</WholeCodes>
          </span>
        )}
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
        <span className={styles.around} {...(isHeading && heading)}>
          <button type="button" className={styles.main} disabled={disabled} onClick={onPress}>
            {content}
          </button>
        </span>
      )}
      {!href && !onPress && <div className={styles.main}>{content}</div>}
      {action && (
        <WhatAbout value={typeof title === 'string' ? title : about}>
          <div className={styles.action}>{action}</div>
        </WhatAbout>
      )}
    </div>
  );
}
