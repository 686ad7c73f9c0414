import { addMessage } from '../connect/conversations';
import type { Decision } from '../engine/implementation';
import type { Tables } from '../tables';
import { supportUserId } from './seeds';

const askers = ({ conversationMembers }: Tables, conversationId: string): string[] =>
  conversationMembers
    .where((member) => member.conversationId === conversationId && member.userId !== supportUserId)
    .map(({ userId }) => userId);

export const helpDecisions: Record<string, Decision> = {
  answer_question: {
    title: 'Answer a question to support',
    subjects: (tables) =>
      tables.conversations
        .where(({ context, status }) => context === 'SUPPORT' && status === 'OPEN')
        .map(({ id, subject }) => {
          const names = askers(tables, id).map((userId) => tables.profiles.get(userId)?.fullName);
          return { id, label: `${names.join(', ')}: ${subject}` };
        }),
    fields: { answer: 'Answer' },
    decide: (conversationId, world, { answer: body = '' }) =>
      void addMessage(world, { conversationId, senderUserId: supportUserId, body }),
  },
};
