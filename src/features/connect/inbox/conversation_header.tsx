import { useQuery } from '@tanstack/react-query';
import { firstWordsInitials } from '../../../core/text/names';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import styles from './conversation_header.module.css';
import { type InboxRow, inboxProvider } from './inbox';

interface Peer {
  name: string;
  /** What the conversation is about, where the name doesn't say it. */
  subject: string | null;
}

/** Whom a conversation is with, as far as the list of conversations tells. */
export function peerOf(row: Pick<InboxRow, 'otherName' | 'subject'> | undefined): Peer {
  const name = row?.otherName?.trim();
  const subject = row?.subject.trim();
  if (name) return { name, subject: subject || null };
  return { name: subject || 'Tuvela Connect', subject: null };
}

/** The title of a conversation's page. */
export function ConversationHeader({ conversationId }: { conversationId: string }) {
  // Whoever opens the conversation asks nothing more for its name than the list does.
  const { data } = useQuery(inboxProvider);
  const row = data?.data.findLast(({ id }) => id === conversationId);
  const { name, subject } = peerOf(row);
  return (
    <span className={styles.header}>
      <PersonAvatar photoPath={row?.otherPhoto} initials={row ? firstWordsInitials(name) : '?'} radius={16} />
      <span className={styles.texts}>
        <span className={styles.line} data-key="conversation-peer-name">
          {name}
        </span>
        {subject && <span className={styles.subject}>{subject}</span>}
      </span>
    </span>
  );
}
