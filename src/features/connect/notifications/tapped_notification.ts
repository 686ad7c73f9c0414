import { sessionProvider } from '../../../core/account/session';
import { currentFullLocation, goTo, hasKeptOpen, mayOpen, push } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { showMessageSnack } from '../../../core/navigation/snack';
import { takeNotificationTap } from '../../../core/push/notification_taps';
import { currentLanguage } from '../../../core/text/language';
import { wordingIn } from '../../../core/text/wording';
import { isUnlocked } from '../../access/app_lock/app_lock';
import { callConversation, whyNoCallElsewhere } from '../../calls/start_call';
import { openNews } from './open_news';

const mostTries = 120;
const tryEvery = 500;

/** Whether the person is signed in and gets there, in the end. Nobody else calls in her name from a locked phone. */
async function untilItOpens(location: PageLocation, isCall: boolean): Promise<boolean> {
  for (let tries = 0; tries < mostTries; tries += 1) {
    const isActive = sessionProvider.getState().phase === 'active';
    if (isActive && mayOpen(location) && (isUnlocked() || !isCall)) return true;
    await new Promise((resolve) => setTimeout(resolve, tryEvery));
  }
  return false;
}

/** Does what was chosen in the notification that was tapped last, if nothing has done it yet. */
export async function routeNotificationTap(): Promise<void> {
  const intent = await takeNotificationTap().catch(() => null);
  if (!intent) return;
  const { action, conversationId, sentence } = intent;
  const isCall = action !== 'open';
  if (!(await untilItOpens(conversationId ? '/connect' : '/notifications', isCall))) return;
  if (!conversationId) await openNews(sentence);
  else if (!isCall) openConversation(conversationId);
  else await startCallFromNotification(conversationId, action === 'call_video');
}

function openConversation(id: string): void {
  const location: PageLocation = `/connect/${encodeURIComponent(id)}`;
  // The application may have started there.
  if (currentFullLocation() === location) return;
  if (!hasKeptOpen()) goTo('/connect');
  void push(location);
}

/** Who has tapped "call" hears nothing ring, and so reads of a demonstration that it couldn't be done. */
const whyNoCallBack: typeof whyNoCallElsewhere = (result) =>
  whyNoCallElsewhere({ ...result, available: result.status === 'BUSY' });

async function startCallFromNotification(conversationId: string, video: boolean): Promise<void> {
  try {
    const why = await callConversation(conversationId, video, undefined, whyNoCallBack);
    if (!why) return;
    openConversation(conversationId);
    showMessageSnack(wordingIn(currentLanguage(), why));
  } catch {
    openConversation(conversationId);
  }
}
