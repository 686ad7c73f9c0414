import type { QueryClient } from '@tanstack/react-query';
import { currentHolders } from '../../../core/account/holders';
import { goToBeside, returnTo } from '../../../core/navigation/page_stack';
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
  const [place = null, ...others] = new Set(meant.map(({ location }) => location));
  return place && others.length === 0 ? { meant, place } : null;
}

/** Opens what a push message has told of, or else the list in which it stands. */
export async function openNews(sentence: string | undefined): Promise<void> {
  const holders = currentHolders();
  const search = sentence ? withTimeLimit(findMeant(holders, sentence), longestSearch) : null;
  const found = await search?.catch(() => null);
  // What is found too late hasn't been opened, and stays unread.
  if (!found) {
    goToBeside('/notifications');
    return;
  }
  void Promise.all(found.meant.map(({ id }) => NotificationService.markRead(id)))
    .then(() => holders.invalidateQueries(unreadNotifications))
    .then(() => holders.invalidateQueries(latestNotificationsProvider))
    .catch(() => {});
  returnTo(found.place);
}
