import { useQuery } from '@tanstack/react-query';
import IcRoundHistory from '~icons/ic/round-history';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { WhenNear } from '../../core/ui/pages/when_near';
import { latestNotificationsProvider } from '../../features/connect/notifications/notification_service';
import { ActivityList } from './activity_list';
import { EmptyCard } from './empty_card';

/** With the way to all of them. */
export function PanelTitle({ title }: { title: string }) {
  const pickLocalized = usePickLocalized();
  const all = (
    <TextButton label={pickLocalized('Tout voir', 'See all')} onPress={() => push('/notifications')} />
  );
  return <SectionTitle title={title} action={<WhatAbout value={title}>{all}</WhatAbout>} />;
}

const room = { name: 'activity', usualHeight: 66 };

/** The newest notifications; all of them stand in the notification centre. */
export function RecentActivityPanel() {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <PanelTitle title={pickLocalized('Activité récente', 'Recent activity')} />
      <WhenNear {...room}>
        <Activity />
      </WhenNear>
    </section>
  );
}

function Activity() {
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
