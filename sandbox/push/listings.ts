import type { Listing } from '../engine/implementation';
import type { PushAnswer } from './tables';

const answerText = ({ request, status, text }: PushAnswer): string =>
  request === 'RINGING' ? status : `${status}: "${text}"`;

export const pushListings: Record<string, Listing> = {
  pushes: {
    title: 'Push messages',
    rows({ pushMessages, pushAnswers, profiles }) {
      const sent = pushMessages.all().map(({ id, userId, data, notification, sentAt }) => ({
        sent: sentAt,
        to: profiles.get(userId)?.fullName ?? userId,
        message: [data.kind, data.sender_name ?? data.caller_name, data.body ?? notification?.body]
          .filter(Boolean)
          .join(' '),
        phone_answered: pushAnswers
          .where(({ pushMessageId }) => pushMessageId === id)
          .map(answerText)
          .join(', '),
      }));
      const unknown = pushAnswers
        .where(({ pushMessageId }) => !pushMessages.get(pushMessageId))
        .map((answer) => ({
          sent: answer.receivedAt,
          to: '?',
          message: '',
          phone_answered: answerText(answer),
        }));
      return [...sent, ...unknown].sort((one, other) => other.sent.localeCompare(one.sent));
    },
  },
};
