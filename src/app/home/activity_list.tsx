import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { timesOf } from '../../features/connect/notifications/equal_notifications';
import { useNotificationActions } from '../../features/connect/notifications/notification_centre';
import {
  isHighPriority,
  type ToldNotification,
} from '../../features/connect/notifications/notification_service';
import { openLocations } from '../../features/connect/notifications/open_locations';
import { activityIcon } from './activity_icon';
import { RoundMark } from './round_mark';

interface ActivityListProps {
  /** Equal notifications are one line. */
  lines: readonly [ToldNotification, ...ToldNotification[]][];
}

/** What has happened, each with the way to it. */
export function ActivityList({ lines }: ActivityListProps) {
  const wording = useWording();
  const format = useFormat();
  const { markRead } = useNotificationActions();
  const open = (rows: ActivityListProps['lines'][number]) => {
    const [{ locations }] = rows;
    if (locations.length > 0) markRead(rows);
    openLocations(locations.length > 0 ? locations : ['/notifications']);
  };
  return (
    <Card>
      {lines.map((rows) => {
        const [{ id, category, createdAt, text }] = rows;
        return (
          <ListRow
            key={id}
            leading={
              <RoundMark icon={activityIcon(category)} tone={isHighPriority(rows[0]) ? 'red' : 'blue'} />
            }
            title={wording(text)}
            subtitle={`${format.nearDay(createdAt)} · ${timesOf(rows, format.time)}`}
            onPress={() => open(rows)}
          />
        );
      })}
    </Card>
  );
}
