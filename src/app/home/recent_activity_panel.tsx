import { lateView } from '../../core/navigation/late_view';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { WhenNear } from '../../core/ui/pages/when_near';

/** With the way to all of them. */
export function PanelTitle({ title }: { title: string }) {
  const pickLocalized = usePickLocalized();
  const all = (
    <TextButton label={pickLocalized('Tout voir', 'See all')} onPress={() => push('/notifications')} />
  );
  return <SectionTitle title={title} action={<WhatAbout value={title}>{all}</WhatAbout>} />;
}

const LatestActivity = lateView(async () => (await import('./latest_activity')).LatestActivity);

const room = { name: 'activity', usualHeight: 66 };

/** The newest notifications; all of them stand in the notification centre. */
export function RecentActivityPanel() {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <PanelTitle title={pickLocalized('Activité récente', 'Recent activity')} />
      <WhenNear {...room}>
        <LatestActivity room={room} />
      </WhenNear>
    </section>
  );
}
