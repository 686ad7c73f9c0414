import { expect, test } from 'vitest';
import type { ConversationCall } from '../../../../contract/connect/messages';
import type { PendingMessage } from './connect_outbox';
import type { ConversationMessage } from './connect_service';
import { withNews } from './conversation';
import { conversationTimeline, nothingRead } from './conversation_timeline';

const hour = 3_600_000;
const start = new Date(2027, 0, 31, 12).getTime();

/** The message of that hour; odd ones are the reader's own. */
const message = (number: number, more: Partial<ConversationMessage> = {}): ConversationMessage => ({
  id: `m${number}`,
  senderUserId: number % 2 ? 'me' : 'other',
  body: `Text ${number}`,
  createdAt: start + number * hour,
  createdAtText: '',
  messageType: 'TEXT',
  edited: false,
  withdrawn: false,
  ...more,
});

/** From the newest to the oldest. */
const messages = (newest: number, oldest: number) =>
  Array.from({ length: newest - oldest + 1 }, (_, index) => message(newest - index));

const call = (number: number): ConversationCall => ({
  at: new Date(start + number * hour + 1).toISOString(),
  mine: true,
  status: 'ENDED',
  type: 'AUDIO',
  seconds: 5,
});

const read = withNews(nothingRead, messages(59, 30));
const groupsOf = (conversation: typeof read) =>
  new Map(
    conversationTimeline(conversation, [], [], 'me').flatMap(({ key, items }) =>
      items.map((item) => [item.key, key] as const),
    ),
  );

test('a message keeps its group whatever comes before and after it', () => {
  const before = groupsOf(read);
  const more = withNews(read, messages(75, 46));
  const after = groupsOf({ ...more, messages: [...more.messages, ...messages(29, 0)] });
  expect(after.size).toBe(76);
  for (const [id, group] of before) expect(after.get(id)).toBe(group);
});

test('days stand above their first message, and calls come with the messages around them', () => {
  const shown = (hasMore: boolean) =>
    conversationTimeline(
      { ...read, messages: messages(14, 10), hasMore },
      [call(2), call(12)],
      [],
      'me',
    ).flatMap(({ items }) =>
      items.map((item) => ('call' in item ? 'call' : item.key) + (item.opensDay ? ' day' : '')),
    );
  expect(shown(true)).toEqual(['m10', 'm11', 'm12 day', 'call', 'm13', 'm14']);
  expect(shown(false)).toEqual(['call day', 'm10', 'm11', 'm12 day', 'call', 'm13', 'm14']);
});

test('a message whose answer got lost stands there once, as the one that waits', () => {
  const waiting = { body: 'Text 59', kind: 'text', messageId: null, rejectedCode: null } as PendingMessage;
  const written = (at: number) => ({ ...waiting, createdAt: new Date(start + at * hour).toISOString() });
  const has = (pending: PendingMessage) =>
    conversationTimeline(read, [], [pending], 'me').some(({ items }) =>
      items.some(({ key }) => key === 'm59'),
    );
  expect(has(written(59))).toBe(false);
  // She has written the same again.
  expect(has(written(60))).toBe(true);
  expect(has({ ...written(59), rejectedCode: 'FORBIDDEN' })).toBe(true);
});

test('among several people, a name stands where somebody else begins to speak', () => {
  const by = (senderUserId: string, number: number) => message(number, { senderUserId });
  const spoken = [by('ben', 4), by('me', 3), by('ada', 2), by('ada', 1), by('ben', 0)];
  const names = { ada: 'Ada', ben: 'Ben' };
  const shown = conversationTimeline({ ...read, messages: spoken }, [], [], 'me', names).flatMap(
    ({ items }) => items.map((item) => ('sender' in item ? item.sender : null)),
  );
  expect(shown).toEqual(['Ben', 'Ada', null, null, 'Ben']);
});
