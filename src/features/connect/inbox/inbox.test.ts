import { expect, test } from 'vitest';
import { peerOf } from './conversation_header';
import { readInbox } from './inbox';

const bare = { id: 'a', context: 'PHARMACY', subject: 'Ma commande', status: 'CLOSED' };

test('a row may stand in an object of its own, and lack what is not required', () => {
  const [row, wrapped] = readInbox([
    { ...bare, unread: 2.7, has_patient: 'true', other_available: 'yes', last_call: 'none' },
    { my_inbox: { ...bare, last_call: { mine: true, status: 'ENDED' } } },
  ]);
  expect(row).toMatchObject({
    unread: 2,
    hasPatient: false,
    isClosed: true,
    otherAvailable: null,
    lastCall: null,
  });
  expect(wrapped).toMatchObject({ id: 'a', unread: 0, otherName: null, lastMessageAt: null });
  expect(wrapped?.lastCall?.mine).toBe(true);
  expect(() => readInbox([bare, { ...bare, subject: null }])).toThrow();
  expect(() => readInbox(null)).toThrow();
});

test.each([
  [{ otherName: ' Dr  Awa  Ilunga ', subject: ' Tension ' }, 'Dr  Awa  Ilunga', 'Tension'],
  [{ otherName: ' ', subject: 'Support' }, 'Support', null],
  [undefined, 'Tuvela Connect', null],
])('the title of a conversation names whom it is with', (row, name, subject) => {
  expect(peerOf(row)).toEqual({ name, subject });
});
