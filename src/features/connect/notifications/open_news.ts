import type { QueryClient } from '@tanstack/react-query';
import { currentHolders } from '../../../core/account/holders';
import { currentFullLocation, isPageOnTop, pageStack, push } from '../../../core/navigation/page_stack';
import { withTimeLimit } from '../../../core/platform/time_limit';
import {
  latestNotificationsProvider,
  listTold,
  NotificationService,
  unreadNotifications,
} from './notification_service';
import { openLocations } from './open_locations';

/** Nobody waits longer for the right page than the way through the list takes. */
const longestSearch = 3_000;

/**
 * The notifications of which a push message has told, and where they lead. The message names neither a place nor a
 * patient, as others see the screen too: they are found again by its sentence, unless several with different places say
 * the same.
 */
async function findMeant(holders: QueryClient, sentence: string) {
  const [told, { sentencesOf }] = await Promise.all([
    listTold(holders, { unread: true, limit: 10 }),
    import('./notification_texts'),
  ]);
  const meant = told.filter(({ titleKey }) => sentencesOf(titleKey).includes(sentence));
  const [first] = meant;
  const places = new Set(meant.map(({ locations }) => locations.join(' ')));
  return first && first.locations.length > 0 && places.size === 1
    ? { meant, locations: first.locations }
    : null;
}

/** Opens the list in which a push message stands, and above it what it has told of. */
export async function openNews(sentence: string | undefined): Promise<void> {
  const holders = currentHolders();
  // Above what she is in the middle of: she may only have wanted the banner out of her way.
  if (currentFullLocation() !== '/notifications') void push('/notifications');
  const list = pageStack.getState().pages.at(-1);
  const search = sentence ? withTimeLimit(findMeant(holders, sentence), longestSearch) : null;
  const found = await search?.catch(() => null);
  // What is found too late, or once she has gone on, hasn't been opened, and stays unread.
  if (!found || !list || !isPageOnTop(list)) return;
  void Promise.all(found.meant.map(({ id }) => NotificationService.markRead(id)))
    .then(() => holders.invalidateQueries(unreadNotifications))
    .then(() => holders.invalidateQueries(latestNotificationsProvider))
    .catch(() => {});
  openLocations(found.locations);
}
