import type { PushDataMessage } from '../../../contract/connect/push';
import type { Row, Tables } from '../../tables';
import { type Html, html } from './html';

const answerText = ({ request, status, text }: Row<'pushAnswers'>): string =>
  request === 'RINGING' ? status : `${status}: "${text}"`;

interface PushLine {
  at: string;
  person: string;
  data: PushDataMessage;
  answers: string[];
}

/** The push messages and what phones have sent back to them, the newest first. */
export function listPushes({ pushMessages, pushAnswers, profiles }: Tables): PushLine[] {
  const sent = pushMessages.all().map(({ id, userId, data, sentAt }) => ({
    at: sentAt,
    person: profiles.get(userId)?.fullName ?? userId,
    data,
    answers: pushAnswers.where(({ pushMessageId }) => pushMessageId === id).map(answerText),
  }));
  const unknown = pushAnswers
    .where(({ pushMessageId }) => !pushMessages.get(pushMessageId))
    .map((answer) => ({ at: answer.receivedAt, person: '?', data: {}, answers: [answerText(answer)] }));
  return [...sent, ...unknown].sort((one, other) => other.at.localeCompare(one.at));
}

export function pushList(tables: Tables, time: (instant: string) => string): Html {
  const rows = listPushes(tables);
  if (rows.length === 0) {
    return html`<p>Messages and calls for phones that allow notifications appear here.</p>`;
  }
  return html`<div class="wide"><table>
<tr><th>Sent (UTC)<th>To<th>Push message<th>What the phone sent back</tr>
${rows.map(
  ({ at, person, data, answers }) =>
    html`<tr><td>${time(at)}<td>${person}<td>${data.kind} ${data.sender_name ?? data.caller_name} ${data.body}<td>${answers.join(', ')}</tr>`,
)}
</table></div>`;
}
