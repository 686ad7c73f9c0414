import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundHistory from '~icons/ic/round-history';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { WhenNear } from '../../core/ui/pages/when_near';
import { joinEqual } from '../../features/connect/notifications/equal_notifications';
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

/** The newest notifications; all of them stand in the notification centre. */
export function RecentActivityPanel({ children = <Activity /> }: { children?: ReactNode }) {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <PanelTitle title={pickLocalized('Activité récente', 'Recent activity')} />
      <WhenNear {...room}>{children}</WhenNear>
    </section>
  );
}

const room = { name: 'activity', usualHeight: 66 };

/** Without what stands further up on the page. */
export function Activity({ above }: { above?: ReadonlySet<string> }) {
  const pickLocalized = usePickLocalized();
  const read = useQuery(latestNotificationsProvider);
  const others = read.data?.filter(({ id }) => !above?.has(id));
  return (
    <KeptRoom of={read} {...room}>
      {others?.length === 0 && (
        <EmptyCard icon={<IcRoundHistory aria-hidden="true" />}>
          {above?.size
            ? pickLocalized('Le plus récent se trouve plus haut.', 'The latest stands further up.')
            : pickLocalized('Aucune activité récente.', 'No recent activity.')}
        </EmptyCard>
      )}
      {!!others?.length && <ActivityList lines={joinEqual(others)} />}
    </KeptRoom>
  );
}
