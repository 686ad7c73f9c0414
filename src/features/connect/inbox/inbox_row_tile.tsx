import { push } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { PresenceAvatar } from '../availability/presence_avatar';
import { LastCallLine } from '../messages/last_call_line';
import { conversationKindLabel } from './conversation_kinds';
import type { InboxRow } from './inbox';
import styles from './inbox_row_tile.module.css';
import type { Unsent } from './unsent';

const unsentWords = {
  waiting: ['En attente de réseau', 'Waiting for network'],
  refused: ['Message refusé : non envoyé', 'Message refused: not sent'],
} as const satisfies Record<Unsent, Wording>;

interface InboxRowTileProps {
  row: InboxRow;
  /** What has become of messages that are still on this phone. */
  unsent: Unsent | undefined;
}

/** One conversation in the list. */
export function InboxRowTile({ row, unsent }: InboxRowTileProps) {
  const text = useWording();
  const pickLocalized = usePickLocalized();
  const title = row.otherName ?? row.subject;
  const isUnread = row.unread > 0;
  const about = row.otherName == null ? conversationKindLabel(pickLocalized, row.context) : row.subject;
  return (
    <ListRow
      leading={
        <PresenceAvatar
          photoPath={row.otherPhoto}
          initials={nameInitials(title)}
          radius={22}
          isAvailable={row.isClosed ? null : row.otherAvailable}
        />
      }
      title={<span className={isUnread ? styles.unreadTitle : styles.title}>{title}</span>}
      subtitle={
        <span className={unsent ? styles.unsent : row.lastCall ? styles.line : styles.about}>
          {unsent ? text(unsentWords[unsent]) : row.lastCall ? <LastCallLine call={row.lastCall} /> : about}
        </span>
      }
      trailing={
        <span className={styles.end}>
          <LastMessageTime at={row.lastMessageAt} isUnread={isUnread} />
          {isUnread && (
            <span className={styles.badge}>
              {Math.min(row.unread, 99)}
              <span className={hidden.hidden}> {pickLocalized('non lus', 'unread')}</span>
            </span>
          )}
        </span>
      }
      onPress={() => push(`/connect/${encodeURIComponent(row.id)}`)}
    />
  );
}

/** The time for a message of today, the day for an older one. */
function LastMessageTime({ at, isUnread }: { at: string | null; isUnread: boolean }) {
  const format = useFormat();
  const date = parseDateText(at);
  if (!date) return null;
  const isToday = formatIsoDate(date) === formatIsoDate(localNow());
  return (
    <span className={isUnread ? styles.unreadTime : undefined}>
      {isToday ? format.time(date) : format.nearDay(date)}
    </span>
  );
}
