import type { World } from '../engine/world';
import { pushNewMessage } from '../push/pushes';
import type { Tables } from '../tables';
import type { Conversation, Message } from './tables';

type Opened = Pick<Conversation, 'context' | 'subject'> & Partial<Pick<Conversation, 'patientId'>>;

const membersOf = ({ conversationMembers }: Tables, conversationId: string): string[] =>
  conversationMembers
    .where((member) => member.conversationId === conversationId && !member.leftAt)
    .map(({ userId }) => userId);

/** Answers the one that these people have open already, also when the first answer got lost on the way. */
export function openConversation(world: World, opened: Opened, memberIds: string[]): string {
  const { tables } = world;
  const { context, subject, patientId = null } = opened;
  const wanted = [...new Set(memberIds)].sort().join();
  const open = tables.conversations.find(
    (each) =>
      each.status === 'OPEN' &&
      each.context === context &&
      each.patientId === patientId &&
      // Care is one long conversation, whatever it is called.
      (context === 'PATIENT_CARE' || each.subject === subject) &&
      membersOf(tables, each.id).sort().join() === wanted,
  );
  return open?.id ?? addConversation(world, opened, memberIds);
}

/** Opens another one, also where these people have one of that name. */
export function addConversation(
  { tables, clock }: World,
  { context, subject, patientId = null }: Opened,
  memberIds: string[],
): string {
  const createdAt = clock.now();
  const { id } = tables.conversations.insert({ context, subject, patientId, status: 'OPEN', createdAt });
  for (const userId of new Set(memberIds)) {
    tables.conversationMembers.insert({ conversationId: id, userId, joinedAt: createdAt, leftAt: null });
  }
  return id;
}

/** Two messages of the same millisecond stay apart by three more digits, as with the hosted backend. */
export function messageInstant({ messages }: Tables, instant: string): string {
  const digits = String(messages.all().length % 1000).padStart(3, '0');
  return instant.replace('Z', `${digits}+00:00`);
}

type Written = Pick<Message, 'conversationId' | 'senderUserId' | 'body'> &
  Partial<Pick<Message, 'type' | 'clientMessageId'>>;

/** Writes it, and tells the others unless they have a line about this conversation that they haven't read. */
export function addMessage(world: World, message: Written): string {
  const { tables, clock } = world;
  const { conversationId, senderUserId } = message;
  const written = tables.messages.insert({
    type: 'TEXT',
    clientMessageId: null,
    ...message,
    deliveredTo: [],
    readBy: [],
    createdAt: messageInstant(tables, clock.now()),
    editedAt: null,
    deletedAt: null,
  });
  for (const { userId, leftAt } of tables.conversationMembers.where(
    (member) => member.conversationId === conversationId,
  )) {
    // Whoever has lost her access hears no more of it either.
    if (userId === senderUserId || leftAt) continue;
    pushNewMessage(world, userId, written);
    const isTold = tables.notifications.find(
      (line) => line.userId === userId && !line.readAt && line.payload.conversation_id === conversationId,
    );
    if (isTold) continue;
    world.notify(userId, {
      category: 'CONNECT_MESSAGE',
      titleKey: 'notifConnectMessage',
      payload: { conversation_id: conversationId },
    });
  }
  return written.id;
}
