import type { MessageProcedures } from '../../contract/connect/messages';
import type { Implementation } from '../engine/implementation';

export const messageProcedures: Implementation<MessageProcedures> = {
  my_unread_total(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const conversations = new Set(
      tables.conversationMembers
        .where((member) => member.userId === userId)
        .map(({ conversationId }) => conversationId),
    );
    return tables.messages.where(
      (message) =>
        conversations.has(message.conversationId) &&
        message.senderUserId !== userId &&
        !message.readBy.includes(userId) &&
        !message.deletedAt,
    ).length;
  },
};
