import type { ReactNode } from 'react';
import styles from './message_bubble.module.css';

interface MessageBubbleProps {
  /** Whether the reader wrote it. */
  mine: boolean;
  /** Stands above the text where several people write. */
  sender?: string | null;
  text: string;
  /** A withdrawn message stands in italics. */
  italic?: boolean;
  /** What stands there instead of the text: a picture, a voice message. */
  content?: ReactNode;
  /** The time and the delivery mark. */
  footer: ReactNode;
  /** What can be done with the message; pressing it anywhere does it. */
  action?: { label: string; onPress: () => void };
}

export const MessageBubble = ({
  mine,
  sender,
  text,
  italic,
  content,
  footer,
  action,
}: MessageBubbleProps) => (
  <div className={mine ? styles.mine : styles.theirs}>
    {sender && <span className={styles.sender}>{sender}</span>}
    {content ?? <p className={italic ? styles.italic : styles.text}>{text}</p>}
    <span className={styles.footer}>{footer}</span>
    {action && (
      <button type="button" className={styles.action} aria-label={action.label} onClick={action.onPress} />
    )}
  </div>
);
