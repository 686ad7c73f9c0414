import { expect, test } from 'vitest';
import { fromStored, outboxErrorCode, rejectionOf, type StoredEntry, toStored } from './outbox_entry';

test('entries are stored to the letter, and older ones can be read', () => {
  const text =
    '{"client_id":"c","user_id":"u","conversation_id":"v","kind":"voice","created_at":"2027-01-31T10:00:00.000Z",' +
    '"body":"","voice_file":"c","duration_ms":700,"attempts":2,"rejected_code":"BLOCKED"}';
  expect(JSON.stringify(toStored(fromStored(JSON.parse(text))))).toBe(text);

  const old = {
    client_id: 'c',
    user_id: 'u',
    conversation_id: 'v',
    kind: 'TEXT',
    created_at: '2027-01-31T10:00:00Z',
  };
  expect(toStored(fromStored(old as unknown as StoredEntry))).toEqual({
    ...old,
    kind: 'text',
    body: '',
    attempts: 0,
  });
  expect(() => fromStored({ ...old, client_id: 7 } as unknown as StoredEntry)).toThrow();
});

test.each([
  ['  FORBIDDEN: no access', 'FORBIDDEN'],
  ['forbidden', null],
  ['The code is FORBIDDEN', null],
  ['AB', null],
])('the code of "%s" is %s', (message, code) => expect(outboxErrorCode(message)).toBe(code));

const refusal = (message: string) => ({ message, code: 'P0001' });
const storage = (statusCode: string) =>
  Object.assign(new Error('FORBIDDEN'), { __isStorageError: true, statusCode });

test.each([
  [refusal('CONVERSATION_CLOSED: ended yesterday'), 'CONVERSATION_CLOSED'],
  [refusal('ALREADY_EXISTS'), null],
  [refusal('TypeError: Failed to fetch'), null],
  [storage('413'), 'ATTACHMENT_TOO_LARGE'],
  [storage('415'), 'ATTACHMENT_TYPE_NOT_ALLOWED'],
  [storage('403'), null],
  [new TypeError('Failed to fetch'), null],
])('another attempt changes nothing after %o: %s', (failure, code) =>
  expect(rejectionOf(failure)).toBe(code),
);
