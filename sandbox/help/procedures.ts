import type { HelpProcedures } from '../../contract/help';
import type { Implementation } from '../engine/implementation';
import { supportUserId } from './seeds';

export const helpProcedures: Implementation<HelpProcedures> = {
  /** A question that is still open goes on where it was, also when the first answer got lost on the way. */
  start_support_conversation({ p_subject: subject }, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const isMine = (conversationId: string) =>
      tables.conversationMembers.find(
        (member) => member.conversationId === conversationId && member.userId === userId,
      ) !== undefined;
    const open = tables.conversations.find(
      (each) =>
        each.context === 'SUPPORT' && each.status === 'OPEN' && each.subject === subject && isMine(each.id),
    );
    if (open) return open.id;

    const createdAt = clock.now();
    const { id } = tables.conversations.insert({
      context: 'SUPPORT',
      subject,
      status: 'OPEN',
      patientId: null,
      createdAt,
    });
    for (const memberId of [userId, supportUserId]) {
      tables.conversationMembers.insert({ conversationId: id, userId: memberId, joinedAt: createdAt });
    }
    return id;
  },
};
