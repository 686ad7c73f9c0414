import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { useNotificationActions } from '../../features/connect/notifications/notification_centre';
import {
  isHighPriority,
  type ToldNotification,
} from '../../features/connect/notifications/notification_service';
import { openLocations } from '../../features/connect/notifications/open_locations';
import { activityIcon } from './activity_icon';
import styles from './activity_list.module.css';
import { RoundMark } from './round_mark';
import twoLines from './two_lines.module.css';

interface ActivityListProps {
  rows: readonly ToldNotification[];
  /** Two lines of each are enough, which leads to the rest. */
  isBrief?: boolean;
}

/** What has happened, each with the way to it. */
export function ActivityList({ rows, isBrief }: ActivityListProps) {
  const wording = useWording();
  const format = useFormat();
  const { markRead } = useNotificationActions();
  const open = (row: ToldNotification) => {
    const { locations } = row;
    if (locations.length > 0) markRead([row]);
    openLocations(locations.length > 0 ? locations : ['/notifications']);
  };
  return (
    <div className={styles.list}>
      <Card>
        {rows.map((row) => (
          <ListRow
            key={row.id}
            leading={
              <RoundMark icon={activityIcon(row.category)} tone={isHighPriority(row) ? 'red' : 'blue'} />
            }
            title={<span className={isBrief ? twoLines.cut : undefined}>{wording(row.text)}</span>}
            subtitle={`${format.nearDay(row.createdAt)} · ${format.time(row.createdAt)}`}
            onPress={() => open(row)}
          />
        ))}
      </Card>
    </div>
  );
}
