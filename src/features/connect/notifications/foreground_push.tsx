import IcRoundChatBubble from '~icons/ic/round-chat-bubble';
import type { PushPayload } from '../../../../contract/connect/push';
import { currentHolders, whatChanges } from '../../../core/account/holders';
import { arePagesCovered } from '../../../core/navigation/back_guards';
import { currentFullLocation, push } from '../../../core/navigation/page_stack';
import { pathOf } from '../../../core/navigation/route';
import { showSnack } from '../../../core/navigation/snack';
import { mediumHaptic } from '../../../core/platform/haptics';
import { playMelody } from '../../../core/platform/tone_player';
import { tuvelaBackgroundMessage } from '../../../core/push/background_push';
import { noteIncomingCall } from '../../../core/push/call_tick';
import { noteNewMessage, openConversationProvider } from '../../../core/push/message_tick';
import { pickIn, pickLocalized } from '../../../core/text/language';
import { unreadNotifications } from './notification_service';
import { openNews } from './open_news';

const bannerShownFor = 5_000;

const isAt = (path: string): boolean => pathOf(currentFullLocation()) === path;

/** Whoever has typed a dangerous value reads what to do already: a banner would cover the buttons with which she does. */
function isBeingRead(sentence: string): boolean {
  // Whoever has children is told to see whom it is about; where she has just typed the value, she knows.
  const isTyping = isAt('/measurements/add') || isAt('/measurements/temperature');
  const [said = sentence] = isTyping ? sentence.split(/\s?: /) : [];
  return [...document.querySelectorAll<HTMLElement>('main [role="status"]')].some(
    // What lies below another page has no place of its own.
    ({ offsetParent, textContent }) => offsetParent != null && textContent.includes(said),
  );
}

/** What a push message does while somebody has the application before her eyes. */
export async function handleForegroundPush(message: PushPayload): Promise<void> {
  const { data = {}, notification } = message;
  const isRinging = data.kind === 'CALL_INCOMING';
  if (isRinging || data.kind === 'MESSAGE') renewUnread();
  else renewLists();
  // Its page comes by itself, also over the lock.
  if (isRinging) return noteIncomingCall();
  if (data.kind === 'MESSAGE') noteNewMessage();
  // Whoever holds a locked phone sees no more than anybody who finds it.
  if (arePagesCovered()) return tuvelaBackgroundMessage(message);
  const conversationId = data.conversation_id;
  if (conversationId && conversationId === openConversationProvider.getState().id) return;
  // Her page tells by itself how far the help is, and its buttons call for more; all else can be read later.
  if (isAt('/emergency') && data.kind !== 'MESSAGE' && data.kind !== 'CALL_MISSED') return;
  if (notification?.body && isBeingRead(notification.body)) return;
  const text = notification?.body ?? data.body ?? '';
  showInAppMessageBanner({
    title: notification?.title ?? data.sender_name ?? 'Tuvela',
    // In the language of whoever has written it: no line begins with a colon.
    text: pickIn('fr')(text, text),
    isExcerpt: data.kind === 'MESSAGE',
    action: {
      label: pickLocalized('Ouvrir', 'Open'),
      onPress: () => openBannerTarget(conversationId, notification?.body),
    },
  });
}

/** After a missing network many come at once, and one look tells of them all. */
function onceForAll(look: () => unknown): () => void {
  let next: ReturnType<typeof setTimeout> | undefined;
  return () => {
    clearTimeout(next);
    next = setTimeout(look, 200);
  };
}

const renewUnread = onceForAll(() => currentHolders().invalidateQueries(unreadNotifications));

/** An order, a transfer or an emergency appears on the page that somebody is looking at. */
const renewLists = onceForAll(() => currentHolders().invalidateQueries(whatChanges));

function openBannerTarget(conversationId: string | undefined, sentence: string | undefined): void {
  if (conversationId) void push(`/connect/${encodeURIComponent(conversationId)}`);
  else void openNews(sentence);
}

/** Browsers keep the phone's own notification sound to themselves. */
function playBannerSound(): void {
  const notes = [
    [880, 0.16],
    [1175, 0.16],
  ] as const;
  try {
    setTimeout(playMelody({ notes, volume: 0.2 }), 1_000);
  } catch {
    // The banner can be seen as well.
  }
}

function showInAppMessageBanner(banner: Parameters<typeof showSnack>[0]): void {
  playBannerSound();
  mediumHaptic();
  showSnack({ ...banner, icon: <IcRoundChatBubble /> }, bannerShownFor);
}
