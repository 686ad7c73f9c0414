import { useState } from 'react';
import { returnTo } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { timesOf } from './equal_notifications';
import { notificationIcon } from './notification_icons';
import styles from './notification_line.module.css';
import { isHighPriority, type NotificationRow, type ToldNotification } from './notification_service';

interface NotificationLineProps {
  /** Equal ones are one line. */
  rows: readonly [ToldNotification, ...ToldNotification[]];
  markRead: (rows: readonly NotificationRow[]) => void;
}

export function NotificationLine({ rows, markRead }: NotificationLineProps) {
  const text = useWording();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [row] = rows;
  const isRead = rows.every(({ read }) => read);
  const { location } = row;
  // A line that was a button stays one once it is read, or the keyboard would lose its place.
  const [isButton] = useState(!isRead || location !== null);

  const openNotification = () => {
    if (!isRead) markRead(rows);
    if (location) returnTo(location);
  };

  const iconLook = isHighPriority(row) ? styles.urgent : isRead ? styles.seen : styles.icon;
  return (
    <ListRow
      leading={<span className={iconLook}>{notificationIcon(row.category)}</span>}
      title={<span className={isRead ? styles.read : undefined}>{text(row.text)}</span>}
      subtitle={
        <span className={styles.time}>
          <span>
            <span className={hidden.hidden}>{format.nearDay(row.createdAt)} </span>
            {timesOf(rows, format.time)}
          </span>
          {!isRead && (
            <span className={styles.unread}>
              <span className={hidden.hidden}>{pickLocalized('Non lue', 'Unread')}</span>
            </span>
          )}
        </span>
      }
      onPress={isButton ? openNotification : undefined}
    />
  );
}
