import { useState } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { notificationIcon } from './notification_icons';
import styles from './notification_line.module.css';
import { isHighPriority, type NotificationRow, type ToldNotification } from './notification_service';
import { openLocations } from './open_locations';

interface NotificationLineProps {
  row: ToldNotification;
  markRead: (rows: readonly NotificationRow[]) => void;
}

export function NotificationLine({ row, markRead }: NotificationLineProps) {
  const text = useWording();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { read: isRead, locations } = row;
  // A line that was a button stays one once it is read, or the keyboard would lose its place.
  const [isButton] = useState(!isRead || locations.length > 0);

  const openNotification = () => {
    if (!isRead) markRead([row]);
    openLocations(locations);
  };

  const iconLook = isHighPriority(row) ? styles.urgent : isRead ? styles.seen : styles.icon;
  return (
    <ListRow
      leading={<span className={iconLook}>{notificationIcon(row.category)}</span>}
      title={<span className={isRead ? styles.read : undefined}>{text(row.text)}</span>}
      subtitle={
        <span className={styles.time}>
          {format.moment(row.createdAt)}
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
