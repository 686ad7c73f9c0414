import { useQuery } from '@tanstack/react-query';
import IcRoundHistory from '~icons/ic/round-history';
import { usePickLocalized } from '../../core/text/language';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { latestNotificationsProvider } from '../../features/connect/notifications/notification_service';
import { ActivityList } from './activity_list';
import { EmptyCard } from './empty_card';

/** The newest notifications, in the room that is kept for them. */
export function LatestActivity({ room }: { room: { name: string; usualHeight: number } }) {
  const pickLocalized = usePickLocalized();
  const read = useQuery(latestNotificationsProvider);
  return (
    <KeptRoom of={read} {...room}>
      {read.data?.length === 0 && (
        <EmptyCard icon={<IcRoundHistory aria-hidden="true" />}>
          {pickLocalized('Aucune activité récente.', 'No recent activity.')}
        </EmptyCard>
      )}
      {!!read.data?.length && <ActivityList rows={read.data} isBrief />}
    </KeptRoom>
  );
}
