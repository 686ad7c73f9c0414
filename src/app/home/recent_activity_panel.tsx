import { useQuery } from '@tanstack/react-query';
import IcRoundHistory from '~icons/ic/round-history';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { WhenNear } from '../../core/ui/pages/when_near';
import { joinEqual } from '../../features/connect/notifications/equal_notifications';
import {
  latestNotificationsProvider,
  type ToldNotification,
  unreadNewsProvider,
} from '../../features/connect/notifications/notification_service';
import { ActivityList } from './activity_list';
import { EmptyCard } from './empty_card';

/** Above the tools of whoever works here stand three lines; the others, in the notification centre. */
const linesOfNews = (news: ToldNotification[]) => joinEqual(news).slice(0, 3);

function PanelTitle({ title }: { title: string }) {
  const pickLocalized = usePickLocalized();
  const all = (
    <TextButton label={pickLocalized('Tout voir', 'See all')} onPress={() => push('/notifications')} />
  );
  return <SectionTitle title={title} action={<WhatAbout value={title}>{all}</WhatAbout>} />;
}

/** What somebody who works here hasn't read yet. */
export function UnreadNewsPanel() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(unreadNewsProvider);
  return (
    <KeptRoom of={read} name="unread_news">
      {read.data && read.data.length > 0 && (
        <section>
          <PanelTitle title={pickLocalized('À lire', 'To read')} />
          <ActivityList lines={linesOfNews(read.data)} />
        </section>
      )}
    </KeptRoom>
  );
}

interface RecentActivityProps {
  /** Whether what is unread stands in a panel of its own above, and thus isn't said twice. */
  isNewsAbove?: boolean;
}

/** The newest notifications; all of them stand in the notification centre. */
export function RecentActivityPanel(props: RecentActivityProps) {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <PanelTitle title={pickLocalized('Activité récente', 'Recent activity')} />
      <WhenNear {...room}>
        <Activity {...props} />
      </WhenNear>
    </section>
  );
}

const room = { name: 'activity', usualHeight: 66 };

function Activity({ isNewsAbove = false }: RecentActivityProps) {
  const pickLocalized = usePickLocalized();
  const read = useQuery(latestNotificationsProvider);
  const { data: news = [] } = useQuery({ ...unreadNewsProvider, enabled: isNewsAbove });
  const above = new Set(linesOfNews(news).flatMap((rows) => rows.map(({ id }) => id)));
  const others = read.data?.filter(({ id }) => !above.has(id));
  return (
    <KeptRoom of={read} {...room}>
      {others?.length === 0 && (
        <EmptyCard icon={<IcRoundHistory aria-hidden="true" />}>
          {above.size > 0
            ? pickLocalized('Le plus récent se trouve sous « À lire ».', 'The latest is under “To read”.')
            : pickLocalized('Aucune activité récente.', 'No recent activity.')}
        </EmptyCard>
      )}
      {!!others?.length && <ActivityList lines={joinEqual(others)} />}
    </KeptRoom>
  );
}
