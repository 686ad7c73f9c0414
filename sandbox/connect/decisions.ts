import type { Decision } from '../engine/implementation';
import type { Tables } from '../tables';

const nameOf = (tables: Tables, userId: string): string => tables.profiles.get(userId)?.fullName ?? userId;

export const conversationDecisions: Record<string, Decision> = {
  close_conversation: {
    title: 'Close a conversation',
    subjects: ({ conversations }) =>
      conversations
        .where(({ status }) => status === 'OPEN')
        .map(({ id, subject }) => ({ id, label: subject })),
    decide: (id, { tables }) => void tables.conversations.update(id, { status: 'CLOSED' }),
  },
  end_conversation_access: {
    title: 'End somebody’s relation or consent in a conversation',
    subjects: (tables) =>
      tables.conversationMembers
        .where(({ leftAt }) => leftAt === null)
        .map(({ id, conversationId, userId }) => ({
          id,
          label: `${nameOf(tables, userId)}: ${tables.conversations.get(conversationId)?.subject}`,
        })),
    decide: (id, { tables, clock }) => void tables.conversationMembers.update(id, { leftAt: clock.now() }),
  },
};
