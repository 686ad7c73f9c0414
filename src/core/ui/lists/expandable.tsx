import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import IcRoundExpandMore from '~icons/ic/round-expand-more';
import { WholeCodes } from '../facts/whole_codes';
import styles from './expandable.module.css';

interface ExpandableProps {
  title: ReactNode;
  subtitle?: ReactNode;
  /** It shows more without a tap, from the moment on when this is so; it never closes by itself. */
  startsOpen?: boolean;
  /** What it shows are the lines of one list. */
  holdsRows?: boolean;
  /** What it shows is read from the backend, at each opening. */
  isRead?: boolean;
  children: ReactNode;
}

/** A line that opens to show more; in a card, one between others. */
export function Expandable({
  title,
  subtitle,
  startsOpen = false,
  holdsRows,
  isRead = false,
  children,
}: ExpandableProps) {
  const details = useRef<HTMLDetailsElement>(null);
  const [isOpen, setOpen] = useState(startsOpen);
  useLayoutEffect(() => {
    if (startsOpen && details.current) details.current.open = true;
  }, [startsOpen]);
  return (
    <details
      ref={details}
      className={styles.expandable}
      onToggle={(event) => setOpen(event.currentTarget.open)}
    >
      <summary className={styles.title}>
        <span>
          {title}
          {subtitle && (
            <span className={styles.subtitle}>
              <WholeCodes>{subtitle}</WholeCodes>
            </span>
          )}
        </span>
        <IcRoundExpandMore aria-hidden="true" />
      </summary>
      <div className={styles.content} data-holds-rows={holdsRows}>
        {(isOpen || !isRead) && children}
      </div>
    </details>
  );
}
