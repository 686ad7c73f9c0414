import { useQuery } from '@tanstack/react-query';
import { Suspense } from 'react';
import { sessionProvider } from '../../core/account/session';
import { lateView } from '../../core/navigation/late_view';
import { readKeptAlert } from '../../features/emergency/emergency_alert';
import { AnsweredReadingsCard } from './answered_readings_card';
import { IdentityNewsCard } from './identity_news_card';
import { LinkNewsCard } from './link_news_card';
import { RefusedDosesCard } from './refused_doses_card';
import { UnsentCard } from './unsent_card';

const RunningAlertCard = lateView(async () => (await import('./running_alert_card')).RunningAlertCard);

/** What has become of things since she last looked. It comes after the page, and stands above the rest. */
export function HomeNews() {
  const userId = sessionProvider((session) => session.userId);
  // The phone itself is asked, so no network is needed.
  const { data: alert } = useQuery({
    queryKey: ['kept_alert', userId],
    queryFn: readKeptAlert,
    staleTime: 0,
    networkMode: 'always',
  });
  return (
    <>
      <Suspense>
        {[alert, ...(alert?.others ?? [])].map(
          (each) => each && <RunningAlertCard key={each.clientEventId} alert={each} />,
        )}
      </Suspense>
      <AnsweredReadingsCard />
      <RefusedDosesCard />
      <UnsentCard />
      <IdentityNewsCard />
      <LinkNewsCard />
    </>
  );
}
