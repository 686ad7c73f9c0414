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
import { currentCallId } from '../../../core/platform/current_call';
import { takeNotificationTap } from '../../../core/push/notification_taps';
import { currentLanguage } from '../../../core/text/language';
import { type Wording, wordingIn } from '../../../core/text/wording';
import { openCall, uncoverCall } from '../calls/open_call';
import { ConnectService, type StartCallResult } from '../messages/connect_service';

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

const reasons: Readonly<Record<string, Wording>> = {
  CALL_PROVIDER_NOT_CONFIGURED: [
    "Les appels audio et vidéo ne sont pas encore disponibles : aucun service d'appel n'est configuré.",
    'Audio and video calls are not available yet: no calling service is configured.',
  ],
  VIDEO_NOT_ALLOWED_FOR_CONTEXT: [
    "La vidéo n'est pas proposée pour ce type de conversation.",
    'Video is not offered for this type of conversation.',
  ],
  CALLS_NOT_ACCEPTED_BY_RECIPIENT: [
    "Cette personne n'accepte pas les appels pour le moment.",
    'This person is not accepting calls right now.',
  ],
};

const otherReason: Wording = [
  "Cette opération n'a pas pu être effectuée. Veuillez réessayer.",
  'This action could not be completed. Please try again.',
];

/** Why the call that somebody wanted from a notification doesn't open. */
function whyNotCalled({ status, reason }: StartCallResult): Wording {
  if (status === 'BUSY') return ['Votre correspondant est occupé.', 'The person is busy.'];
  return (Object.hasOwn(reasons, reason ?? '') && reasons[reason ?? '']) || otherReason;
}

async function startCallFromNotification(conversationId: string, video: boolean): Promise<void> {
  const running = currentCallId();
  if (running !== null) return uncoverCall(running);
  try {
    const result = await ConnectService.startCall(conversationId, video);
    const { available, simulated, callId, status } = result;
    if (available && !simulated && callId && status !== 'BUSY') {
      openCall({ id: callId, video }, 'placed');
      return;
    }
    openConversation(conversationId);
    showMessageSnack(wordingIn(currentLanguage(), whyNotCalled(result)));
  } catch {
    openConversation(conversationId);
  }
}
