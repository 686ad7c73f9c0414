import type { PushProcedures, PushRequests, ReplyStatus } from '../../contract/connect/push';
import { needsSecondFactor, noteRinging } from '../calls/call_procedures';
import { isLive } from '../engine/auth/sessions';
import { isSealOf } from '../engine/auth/tokens';
import type { Implementation, Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import { isClosedFor } from '../permissions/closed_conversation';
import { replySeal, ringSeal } from '../push/pushes';
import type { PushAnswer, PushMessage } from '../push/tables';
import { addMessage } from './conversations';

export const pushProcedures: Implementation<PushProcedures> = {
  register_push_token({ p_token: id }, caller, { pushPhones }) {
    const userId = caller.mustBeSignedIn();
    const sessionId = caller.sessionId ?? '';
    // A new token takes the place of the phone's former one.
    for (const phone of pushPhones.where((each) => each.id === id || each.sessionId === sessionId)) {
      pushPhones.remove(phone.id);
    }
    pushPhones.insert({ id, userId, sessionId });
    return null;
  },
};

type Came = Pick<PushAnswer, 'request' | 'pushMessageId' | 'text'>;

const note = ({ tables, clock }: World, came: Came, status: string) =>
  tables.pushAnswers.insert({ ...came, status, receivedAt: clock.now() });

/** The push message that a phone answers. Its signature stands in for the session that the phone can't show. */
function mustBeSealed(world: World, came: Came, sig: unknown, seal: (id: string) => string): PushMessage {
  const id = String(came.pushMessageId);
  const message = world.tables.pushMessages.get(id);
  if (message && isSealOf(String(sig), seal(id), world.signingKey)) return message;
  whenRefused(() => note(world, came, 'INVALID_SIGNATURE'));
  throw new Refusal('INVALID_SIGNATURE', 403);
}

/** Writes what somebody has answered in the notification of a message. */
function reply(world: World, { userId, data, sessionIds }: PushMessage, text: string): ReplyStatus {
  const { tables } = world;
  const conversationId = data.conversation_id ?? '';
  // A phone that she has disconnected since then writes nothing in her name.
  const session = tables.sessions.find((each) => sessionIds.includes(each.id) && isLive(tables, each));
  if (!session) return 'NOT_SIGNED_IN';
  if (session.level !== 'aal2' && needsSecondFactor(tables, userId)) return 'MFA_REQUIRED';
  const takesPart = tables.conversationMembers.find(
    (member) => member.conversationId === conversationId && member.userId === userId && !member.leftAt,
  );
  if (!takesPart || isClosedFor(userId, conversationId, world)) return 'FORBIDDEN';
  addMessage(world, { conversationId, senderUserId: userId, body: text });
  return 'SENT';
}

export const pushRequests: Requests<PushRequests> = {
  'POST /calls/ringing'({ body }, _caller, _tables, world) {
    const came: Came = { request: 'RINGING', pushMessageId: body.notification_id, text: null };
    const { data, userId } = mustBeSealed(world, came, body.sig, ringSeal);
    noteRinging(world, data.call_id ?? '', userId);
    note(world, came, 'RINGING');
    return null;
  },

  'POST /calls/reply'({ body }, _caller, tables, world) {
    const text = String(body.text ?? '').trim();
    const came: Came = { request: 'REPLY', pushMessageId: body.notification_id, text };
    const message = mustBeSealed(world, came, body.sig, replySeal);
    const isUsed = tables.pushAnswers.find(
      (earlier) => earlier.pushMessageId === message.id && earlier.status === 'SENT',
    );
    if (isUsed) throw new Refusal('INVALID_SIGNATURE', 403);
    if (!text) throw new Refusal('EMPTY_MESSAGE');
    const status = reply(world, message, text);
    note(world, came, status);
    return { status };
  },
};
