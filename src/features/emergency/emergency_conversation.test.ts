import { expect, test, vi } from 'vitest';
import { readInbox } from '../connect/inbox/inbox';
import {
  earlierConversationsIn,
  findRequesterConversation,
  findResponderConversation,
} from './emergency_conversation';

const inbox = vi.hoisted(() => ({ rows: [] as object[] }));
vi.mock('../../core/backend/backend', () => ({ callAppRpc: async () => inbox.rows }));
vi.mock('../../core/navigation/page_stack', () => ({ push: () => {} }));
vi.mock('../connect/messages/connect_service', () => ({ ConnectService: {} }));

const row = (id: string, last_message_at: string | null, other_name: string | null = 'Anna') => ({
  id,
  context: 'EMERGENCY',
  subject: 'Urgence',
  status: 'OPEN',
  last_message_at,
  other_name,
});
const raisedAt = new Date('2027-01-02T10:00:00Z');
const thanks = row('before', '2027-01-02T10:05:00Z');
const longAgo = row('before', '2027-01-02T08:00:00Z');
const now = row('now', null, 'Béa');

test.each([
  ['somebody who was helped before has thanked since', [thanks, now], null, [], undefined],
  ['the one before is silent since', [longAgo, now], null, [], 'now'],
  ['her name is known', [thanks, now], 'Béa', [], 'now'],
  ['another one waits for help as well', [thanks, now], null, ['before'], 'now'],
])(
  'whoever has taken an emergency writes to nobody else: %s',
  async (_case, rows, patientLabel, others, found) => {
    inbox.rows = rows;
    const emergency = { patientLabel, createdAt: raisedAt };
    expect((await findRequesterConversation(emergency, true, others))?.id).toBe(found);
  },
);

test.each([
  ['whoever came before has written since', [thanks], [thanks, now], 'now'],
  ['nobody came before', [], [now], 'now'],
  ['she was quicker than her list of conversations', [], [thanks, now], 'now'],
  ['the same person comes again', [longAgo], [thanks], 'before'],
])('where somebody is reaches who comes now: %s', async (_case, before, rows, found) => {
  inbox.rows = rows;
  expect(await findResponderConversation(earlierConversationsIn(readInbox(before)))).toBe(found);
});

test.each([
  ['one person has taken both', 'Anna', 'Anna', 'one'],
  ['either could be meant', 'Anna', 'Béa', undefined],
  ['nobody knows their names', null, null, undefined],
])('whoever has raised two emergencies is led to who comes: %s', async (_case, one, other, found) => {
  inbox.rows = [row('one', null, one), row('two', null, other)];
  expect(await findResponderConversation([], false)).toBe(found);
});
