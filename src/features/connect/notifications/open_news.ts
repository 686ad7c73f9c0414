import { currentHolders } from '../../../core/account/holders';
import { goToBeside, returnTo } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { withTimeLimit } from '../../../core/platform/time_limit';
import {
  latestNotificationsProvider,
  listTold,
  NotificationService,
  unreadNotifications,
} from './notification_service';

/** Nobody waits longer for the right page than the way through the list takes. */
const longestSearch = 3_000;

/**
 * Where the notification leads of which a push message has told. The message names neither a place nor a patient, as
 * others see the screen too: it is found again by its sentence, unless several with different places say the same.
 */
async function findPlace(sentence: string): Promise<PageLocation | null> {
  const holders = currentHolders();
  const [told, { sentencesOf }] = await Promise.all([
    listTold(holders, { unread: true, limit: 10 }),
    import('./notification_texts'),
  ]);
  const meant = told.filter(({ titleKey }) => sentencesOf(titleKey).includes(sentence));
  const [place = null, ...others] = new Set(meant.map(({ location }) => location));
  if (!place || others.length > 0) return null;
  void Promise.all(meant.map(({ id }) => NotificationService.markRead(id)))
    .then(() => holders.invalidateQueries(unreadNotifications))
    .then(() => holders.invalidateQueries(latestNotificationsProvider))
    .catch(() => {});
  return place;
}

/** Opens what a push message has told of, or else the list in which it stands. */
export async function openNews(sentence: string | undefined): Promise<void> {
  const search = sentence ? withTimeLimit(findPlace(sentence), longestSearch) : null;
  const place = await search?.catch(() => null);
  if (place) returnTo(place);
  else goToBeside('/notifications');
}
