import { expect, test } from 'vitest';
import { outboxRefusal } from './outbox_refusal';

const refusal = (message: string) => ({ message, code: 'P0001' });
const storage = (statusCode: string, message = 'new row violates row-level security policy') =>
  Object.assign(new Error(message), { __isStorageError: true, statusCode });

test.each([
  [refusal('  CONVERSATION_CLOSED: ended yesterday'), 'CONVERSATION_CLOSED'],
  [refusal('forbidden'), null],
  [refusal('The code is FORBIDDEN'), null],
  [refusal('AB'), null],
  [{ message: 'JWT expired', code: 'PGRST303' }, null],
  [storage('403'), 'FORBIDDEN'],
  [storage('403', '"exp" claim timestamp check failed'), null],
  [storage('413'), 'ATTACHMENT_TOO_LARGE'],
  [storage('415'), 'ATTACHMENT_TYPE_NOT_ALLOWED'],
  [storage('503'), null],
  [new TypeError('Failed to fetch'), null],
])('%o is refused because of %s', (failure, code) => expect(outboxRefusal(failure)).toBe(code));
