import { expect, test } from 'vitest';
import { fromStored, type StoredEntry } from './outbox_entry';

test('what older versions have stored can be read', () => {
  const old = {
    client_id: 'c',
    user_id: 'u',
    conversation_id: 'v',
    kind: 'TEXT',
    created_at: '2027-01-31T10:00:00Z',
  };
  expect(fromStored(old as unknown as StoredEntry)).toMatchObject({ kind: 'text', body: '', attempts: 0 });
  expect(() => fromStored({ ...old, client_id: 7 } as unknown as StoredEntry)).toThrow();
});
