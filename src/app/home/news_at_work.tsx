import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { joinEqual } from '../../features/connect/notifications/equal_notifications';
import {
  type ToldNotification,
  unreadNewsProvider,
} from '../../features/connect/notifications/notification_service';
import { ActivityList } from './activity_list';
import { Activity, PanelTitle } from './recent_activity_panel';
import { useWaitingWork } from './use_waiting_work';

/** Above the tools of whoever works here stand three lines; the others, in the notification centre. */
const mostLines = 3;

/** What she hasn't read, without what the lines of her work say already. */
export function useNews() {
  const { data: news = [], isPending } = useQuery(unreadNewsProvider);
  const work = useWaitingWork();
  const isComing = isPending || work.isPending;
  const told: readonly string[] = work.data?.told ?? [];
  const isTold = ({ titleKey }: ToldNotification) => told.includes(titleKey);
  const lines = joinEqual(news.filter((row) => !isTold(row))).slice(0, mostLines);
  return {
    lines,
    above: new Set([...lines.flat(), ...news.filter(isTold)].map(({ id }) => id)),
    read: { data: isComing ? undefined : news, isPending: isComing },
  };
}

export function UnreadNewsPanel() {
  const pickLocalized = usePickLocalized();
  const { read, lines } = useNews();
  return (
    <KeptRoom of={read} name="unread_news">
      {lines.length > 0 && (
        <section>
          <PanelTitle title={pickLocalized('À lire', 'To read')} />
          <ActivityList lines={lines} />
        </section>
      )}
    </KeptRoom>
  );
}

export const ActivityBesideNews = () => <Activity above={useNews().above} />;
