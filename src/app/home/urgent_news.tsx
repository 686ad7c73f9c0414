import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import {
  type ToldNotification,
  urgentNewsProvider,
} from '../../features/connect/notifications/notification_service';
import { ActivityList } from './activity_list';
import { PanelTitle } from './recent_activity_panel';
import { useWaitingWork } from './use_waiting_work';

/** Above everything else there is room for three lines; the others stand in the notification centre. */
const mostLines = 3;

/** What is urgent and unread, without what the lines of her work say already. */
export function useUrgentNews() {
  const { data: news = [], isPending } = useQuery(urgentNewsProvider);
  const work = useWaitingWork();
  const isComing = isPending || work.isPending;
  const told: readonly string[] = work.data?.told ?? [];
  const isTold = ({ titleKey }: ToldNotification) => told.includes(titleKey);
  return {
    rows: news.filter((row) => !isTold(row)).slice(0, mostLines),
    read: { data: isComing ? undefined : news, isPending: isComing },
  };
}

export function UrgentNewsPanel() {
  const pickLocalized = usePickLocalized();
  const { read, rows } = useUrgentNews();
  return (
    <KeptRoom of={read} name="urgent_news">
      {rows.length > 0 && (
        <section>
          <PanelTitle title={pickLocalized('À lire', 'To read')} />
          <ActivityList rows={rows} />
        </section>
      )}
    </KeptRoom>
  );
}
