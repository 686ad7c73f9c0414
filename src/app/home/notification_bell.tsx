import { useQuery } from '@tanstack/react-query';
import IcOutlineNotifications from '~icons/ic/outline-notifications';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { countBadgeText } from '../../core/ui/facts/count_badge';
import { unreadNotificationCountProvider } from '../../features/connect/notifications/notification_service';
import styles from './notification_bell.module.css';

export function NotificationBell() {
  const pickLocalized = usePickLocalized();
  const { data: unread = 0 } = useQuery(unreadNotificationCountProvider);
  const badge = countBadgeText(unread);
  const news = badge && pickLocalized(`${badge} non ${unread === 1 ? 'lue' : 'lues'}`, `${badge} unread`);
  return (
    <IconButton
      label={news ? `Notifications, ${news}` : 'Notifications'}
      icon={
        <span className={styles.bell}>
          <IcOutlineNotifications aria-hidden="true" />
          {badge && <span className={styles.badge}>{badge}</span>}
        </span>
      }
      onPress={() => push('/notifications')}
    />
  );
}
