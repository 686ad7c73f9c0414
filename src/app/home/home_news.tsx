import { AnsweredReadingsCard } from './answered_readings_card';
import { IdentityNewsCard } from './identity_news_card';
import { UnsentCard } from './unsent_card';

/** What has become of things since she last looked. It comes after the page, and stands above the rest. */
export const HomeNews = () => (
  <>
    <AnsweredReadingsCard />
    <UnsentCard />
    <IdentityNewsCard />
  </>
);
