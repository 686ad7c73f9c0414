import { useQuery } from '@tanstack/react-query';
import IcRoundHistory from '~icons/ic/round-history';
import { push, returnTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { useNotificationActions } from '../../features/connect/notifications/notification_centre';
import { notificationRoute } from '../../features/connect/notifications/notification_routes';
import {
  isHighPriority,
  type LatestNotification,
  latestNotificationsProvider,
} from '../../features/connect/notifications/notification_service';
import { activityIcon } from './activity_icon';
import { EmptyCard } from './empty_card';
import styles from './recent_activity_panel.module.css';
import { RoundMark } from './round_mark';

/** The newest notifications; all of them stand in the notification centre. */
export function RecentActivityPanel() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(latestNotificationsProvider);
  return (
    <section>
      <SectionTitle
        title={pickLocalized('Activité récente', 'Recent activity')}
        action={
          <TextButton label={pickLocalized('Tout voir', 'See all')} onPress={() => push('/notifications')} />
        }
      />
      <KeptRoom of={read} name="activity" usualHeight={66}>
        {read.data && <Activity notifications={read.data} />}
      </KeptRoom>
    </section>
  );
}

function Activity({ notifications }: { notifications: LatestNotification[] }) {
  const pickLocalized = usePickLocalized();
  const { markRead } = useNotificationActions();
  if (notifications.length === 0) {
    return (
      <EmptyCard icon={<IcRoundHistory aria-hidden="true" />}>
        {pickLocalized('Aucune activité récente.', 'No recent activity.')}
      </EmptyCard>
    );
  }
  return (
    <Card>
      {notifications.map((notification) => (
        <ActivityRow key={notification.id} notification={notification} markRead={markRead} />
      ))}
    </Card>
  );
}

interface ActivityRowProps {
  notification: LatestNotification;
  markRead: (id: string) => void;
}

function ActivityRow({ notification, markRead }: ActivityRowProps) {
  const wording = useWording();
  const format = useFormat();
  const { id, category, titleKey, payload, createdAt, read, text } = notification;
  const location = notificationRoute(category, titleKey, payload);
  const open = () => {
    if (location && !read) markRead(id);
    returnTo(location ?? '/notifications');
  };
  return (
    <ListRow
      leading={
        <RoundMark icon={activityIcon(category)} tone={isHighPriority(notification) ? 'red' : 'blue'} />
      }
      title={<span className={styles.title}>{wording(text)}</span>}
      subtitle={`${format.nearDay(createdAt)} · ${format.time(createdAt)}`}
      onPress={open}
    />
  );
}
