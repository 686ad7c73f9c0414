import { sessionProvider } from '../../../core/account/session';
import {
  goTo,
  goToBeside,
  hasKeptOpen,
  mayOpen,
  push,
  readCurrentLocation,
} from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { showMessageSnack } from '../../../core/navigation/snack';
import { takeNotificationTap } from '../../../core/push/notification_taps';
import { currentLanguage } from '../../../core/text/language';
import { wordingIn } from '../../../core/text/wording';
import { callConversation } from '../../calls/start_call';

const mostTries = 120;
const tryEvery = 500;

/** Whether the person is signed in and gets there, in the end. */
async function untilItOpens(location: PageLocation): Promise<boolean> {
  for (let tries = 0; tries < mostTries; tries += 1) {
    if (sessionProvider.getState().phase === 'active' && mayOpen(location)) return true;
    await new Promise((resolve) => setTimeout(resolve, tryEvery));
  }
  return false;
}

/** Does what was chosen in the notification that was tapped last, if nothing has done it yet. */
export async function routeNotificationTap(): Promise<void> {
  const intent = await takeNotificationTap().catch(() => null);
  if (!intent) return;
  const { action, conversationId } = intent;
  if (!(await untilItOpens(conversationId ? '/connect' : '/notifications'))) return;
  if (!conversationId) goToBeside('/notifications');
  else if (action === 'open') openConversation(conversationId);
  else await startCallFromNotification(conversationId, action === 'call_video');
}

function openConversation(id: string): void {
  const location: PageLocation = `/connect/${encodeURIComponent(id)}`;
  // The application may have started there.
  if (readCurrentLocation() === location) return;
  if (!hasKeptOpen()) goTo('/connect');
  void push(location);
}

async function startCallFromNotification(conversationId: string, video: boolean): Promise<void> {
  try {
    const why = await callConversation(conversationId, video);
    if (!why) return;
    openConversation(conversationId);
    showMessageSnack(wordingIn(currentLanguage(), why));
  } catch {
    openConversation(conversationId);
  }
}
