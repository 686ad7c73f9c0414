import {
  longestVoiceNote,
  type MessageProcedures,
  type SentAttachment,
} from '../../contract/connect/messages';
import { endedCallsOf } from '../calls/call_course';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { isClosedFor } from '../permissions/closed_conversation';
import type { Tables } from '../tables';
import { addMessage } from './conversations';
import type { Message } from './tables';

const mostAttachments = 5;

const isAfter = (one: Message, other: { createdAt: string; id: string }): boolean =>
  one.createdAt === other.createdAt ? one.id > other.id : one.createdAt > other.createdAt;

/** Notes for every message of others that the caller's phone has it, or that they have seen it. */
function mark(tables: Tables, userId: string, messages: readonly Message[], as: 'deliveredTo' | 'readBy') {
  for (const message of messages) {
    if (message.senderUserId === userId || message[as].includes(userId)) continue;
    tables.messages.update(message.id, { [as]: [...message[as], userId] });
  }
}

/** A message of the caller's own that hasn't been withdrawn. */
function mustGetOwn(tables: Tables, caller: Caller, id: string): Message {
  const message = tables.messages.mustGet(id);
  caller.must(message.senderUserId === caller.userId && caller.takesPartIn(message.conversationId));
  if (message.deletedAt) throw new Refusal('FORBIDDEN');
  return message;
}

function checkAttachment(attachment: SentAttachment, conversationId: string, { files }: World): void {
  const file = files.find('connect-attachments', attachment.path);
  if (!file || !attachment.path.startsWith(`${conversationId}/`)) {
    throw new Refusal('ATTACHMENT_FILE_NOT_FOUND');
  }
  const isSound = file.contentType.startsWith('audio/');
  if (isSound !== (attachment.kind === 'VOICE')) throw new Refusal('ATTACHMENT_TYPE_NOT_ALLOWED');
  if (attachment.kind !== 'VOICE') return;
  const duration = attachment.duration_ms;
  if (!(duration > 0 && duration <= longestVoiceNote)) throw new Refusal('VOICE_DURATION_INVALID');
}

export const messageProcedures: Implementation<MessageProcedures> = {
  read_conversation(params, caller, tables) {
    const { p_conv: conversationId, p_before: createdAt, p_before_id: id, p_limit: limit } = params;
    caller.must(caller.takesPartIn(conversationId));
    const before = createdAt !== null && id !== null ? { createdAt, id } : null;
    const found = tables.messages
      .where((message) => message.conversationId === conversationId)
      .filter((message) => !before || (message.id !== before.id && !isAfter(message, before)))
      .sort((one, other) => (isAfter(one, other) ? -1 : 1))
      .slice(0, limit);
    mark(tables, caller.mustBeSignedIn(), found, 'readBy');
    return found.map((message) => ({
      id: message.id,
      sender_user_id: message.senderUserId,
      body: message.deletedAt ? '' : message.body,
      created_at: message.createdAt,
      message_type: message.type,
      edited_at: message.editedAt,
      deleted_at: message.deletedAt,
    }));
  },

  message_states({ p_conv, p_messages }, caller, tables) {
    caller.must(caller.takesPartIn(p_conv));
    return p_messages.flatMap((id) => {
      const message = tables.messages.get(id);
      if (message?.conversationId !== p_conv || message.senderUserId !== caller.userId) return [];
      const isDelivered = message.deliveredTo.length > 0;
      return {
        message_id: id,
        state: message.readBy.length > 0 ? 'READ' : isDelivered ? 'DELIVERED' : 'SENT',
      };
    });
  },

  ack_delivered({ p_conv }, caller, tables) {
    caller.must(caller.takesPartIn(p_conv));
    const messages = tables.messages.where((message) => message.conversationId === p_conv);
    mark(tables, caller.mustBeSignedIn(), messages, 'deliveredTo');
    return null;
  },

  ack_delivered_all(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const messages = tables.messages.where((message) => caller.takesPartIn(message.conversationId));
    mark(tables, userId, messages, 'deliveredTo');
    return null;
  },

  send_message(params, caller, tables, world) {
    const { p_conv: conversationId, p_client_message_id: clientMessageId } = params;
    const attachments = params.p_attachments ?? [];
    const senderUserId = caller.mustBeSignedIn();
    const earlier = tables.messages.find(
      (message) => message.senderUserId === senderUserId && message.clientMessageId === clientMessageId,
    );
    if (earlier) return earlier.id;
    caller.must(caller.takesPartIn(conversationId));
    if (isClosedFor(senderUserId, conversationId, world)) throw new Refusal('CONVERSATION_CLOSED');
    const body = params.p_body?.trim() ?? '';
    if (!body && attachments.length === 0) throw new Refusal('EMPTY_MESSAGE');
    if (attachments.length > mostAttachments) throw new Refusal('TOO_MANY_ATTACHMENTS');
    for (const attachment of attachments) checkAttachment(attachment, conversationId, world);

    const kind = attachments[0]?.kind;
    const type = kind === 'VOICE' ? 'VOICE' : kind ? 'FILE' : 'TEXT';
    const id = addMessage(world, { conversationId, senderUserId, body, clientMessageId, type });
    for (const attachment of attachments) {
      tables.messageAttachments.insert({
        messageId: id,
        kind: attachment.kind,
        path: attachment.path,
        durationMs: attachment.kind === 'VOICE' ? attachment.duration_ms : null,
        scannedAt: world.clock.now({ seconds: 3 }),
        isMalware: false,
      });
    }
    return id;
  },

  edit_message({ p_message, p_body }, caller, tables, { clock }) {
    const { type } = mustGetOwn(tables, caller, p_message);
    caller.must(type === 'TEXT');
    if (!p_body.trim()) throw new Refusal('EMPTY_MESSAGE');
    tables.messages.update(p_message, { body: p_body.trim(), editedAt: clock.now() });
    return null;
  },

  delete_message({ p_message }, caller, tables, { clock }) {
    mustGetOwn(tables, caller, p_message);
    tables.messages.update(p_message, { deletedAt: clock.now() });
    return null;
  },

  /** Nobody reads reactions yet, so that none are kept. */
  react_to_message({ p_message }, caller, tables) {
    caller.must(caller.takesPartIn(tables.messages.mustGet(p_message).conversationId));
    return null;
  },

  my_unread_total(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return tables.messages.where(
      (message) => isUnread(message, userId) && caller.takesPartIn(message.conversationId),
    ).length;
  },

  conversation_calls({ p_conv }, caller, _tables, world) {
    caller.must(caller.takesPartIn(p_conv));
    return endedCallsOf(world, p_conv).map(({ callerUserId, startedAt, seconds, status, type }) => ({
      at: startedAt,
      mine: callerUserId === caller.userId,
      status,
      type,
      seconds,
    }));
  },
};

export const isUnread = (message: Message, userId: string): boolean =>
  message.senderUserId !== userId && !message.readBy.includes(userId) && !message.deletedAt;
