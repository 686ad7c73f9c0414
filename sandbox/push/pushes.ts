import type { PushDataMessage, PushNotification } from '../../contract/connect/push';
import { notificationText } from '../../src/features/connect/notifications/notification_texts';
import type { Whom } from '../../src/features/connect/notifications/whom';
import { isLive } from '../engine/auth/sessions';
import { seal } from '../engine/auth/tokens';
import type { World } from '../engine/world';
import type { Row, Tables } from '../tables';

/** What a signature lets its bearer do, and for which push message. */
export const ringSeal = (pushMessageId: string): string => `ring ${pushMessageId}`;
export const replySeal = (pushMessageId: string): string => `reply ${pushMessageId}`;

const phonesOf = (tables: Tables, userId: string): string[] =>
  tables.pushPhones
    .where((phone) => {
      const session = tables.sessions.get(phone.sessionId);
      return phone.userId === userId && session !== undefined && isLive(tables, session);
    })
    .map(({ id }) => id);

const localeOf = (tables: Tables, userId: string) =>
  tables.users.get(userId)?.metadata.locale === 'en' ? 'en' : 'fr';

const nameOf = (tables: Tables, userId: string): string => tables.profiles.get(userId)?.fullName ?? '';

/** Sends a push message; false when the person has no phone that would get it. */
function pushTo(
  { tables, clock }: World,
  userId: string,
  data: (id: string) => PushDataMessage,
  notification?: PushNotification,
): boolean {
  const waitingFor = phonesOf(tables, userId);
  if (waitingFor.length === 0) return false;
  const { id } = tables.pushMessages.insert({
    userId,
    data: {},
    notification,
    sentAt: clock.now(),
    waitingFor,
    sessionIds: waitingFor.flatMap((id) => tables.pushPhones.get(id)?.sessionId ?? []),
  });
  tables.pushMessages.update(id, { data: { ...data(id), notification_id: id } });
  return true;
}

/** Lets somebody's phones ring. The answer tells whether there is one. */
export const pushIncomingCall = (world: World, userId: string, call: Row<'calls'>): boolean =>
  pushTo(world, userId, (id) => ({
    kind: 'CALL_INCOMING',
    call_id: call.id,
    call_type: call.type,
    caller_name: nameOf(world.tables, call.callerUserId),
    locale: localeOf(world.tables, userId),
    ring_sig: seal(ringSeal(id), world.signingKey),
  }));

/** Ends the ringing, and says who has called. */
export function pushMissedCall(world: World, userId: string, call: Row<'calls'>): boolean {
  const title = localeOf(world.tables, userId) === 'en' ? 'Missed call' : 'Appel manqué';
  const notification = { title, body: nameOf(world.tables, call.callerUserId) };
  return pushTo(world, userId, () => ({ kind: 'CALL_MISSED', call_id: call.id }), notification);
}

/** Shows what was written only to who has allowed it. */
export function pushNewMessage(world: World, userId: string, message: Row<'messages'>): boolean {
  const { tables, signingKey } = world;
  const locale = localeOf(tables, userId);
  const showsText = tables.notificationDisplays.get(userId)?.showsMessagePreview;
  return pushTo(world, userId, (id) => ({
    kind: 'MESSAGE',
    conversation_id: message.conversationId,
    sender_name: nameOf(tables, message.senderUserId),
    body: (showsText && message.body) || (locale === 'en' ? 'New message' : 'Nouveau message'),
    locale,
    reply_sig: seal(replySeal(id), signingKey),
  }));
}

/** Calls and messages have push messages of their own. */
const saidOtherwise = ['CALL_INCOMING', 'CALL_MISSED', 'CONNECT_MESSAGE'];

/** Others see the screen of a phone: whoever has children reads there that it is about one of them or her, and no name. */
function isForWhom({ tables }: World, { userId, payload: { patient_id: id } }: Row<'notifications'>): Whom {
  const children = tables.guardianships.where(
    (link) => link.guardianUserId === userId && link.status === 'VERIFIED',
  );
  const isOfFamily =
    tables.patients.get(id)?.userId === userId || children.some(({ patientId }) => patientId === id);
  return { is: isOfFamily && children.length > 0 ? 'someone' : 'reader' };
}

/** Says on somebody's phones what stands anew in her notification centre. */
export function pushNews(world: World, line: Row<'notifications'>): void {
  const { userId, category, titleKey } = line;
  if (saidOtherwise.includes(category)) return;
  const [french, english] = notificationText(titleKey, isForWhom(world, line));
  const locale = localeOf(world.tables, userId);
  const body = locale === 'en' ? english : french;
  pushTo(world, userId, () => ({ kind: category, locale }), { title: 'Tuvela', body });
}
