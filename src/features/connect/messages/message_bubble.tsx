import type { ReactNode } from 'react';
import IcRoundPlace from '~icons/ic/round-place';
import { mapLink } from '../../../core/platform/map_link';
import { usePickLocalized } from '../../../core/text/language';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import styles from './message_bubble.module.css';
import { placeIn } from './place_in_text';

/** A position that somebody has written leads to a map. */
function WayToPlace({ text }: { text: string }) {
  const pickLocalized = usePickLocalized();
  const place = placeIn(text);
  if (!place) return null;
  const label = pickLocalized('Voir sur la carte', 'Show on the map');
  return <LinkButton icon={<IcRoundPlace />} label={label} href={mapLink(place)} />;
}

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
    {!content && !italic && <WayToPlace text={text} />}
    <span className={styles.footer}>{footer}</span>
    {action && (
      <button type="button" className={styles.action} aria-label={action.label} onClick={action.onPress} />
    )}
  </div>
);
