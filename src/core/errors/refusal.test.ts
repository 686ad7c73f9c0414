import { expect, test } from 'vitest';
import { userErrorWording } from './app_error_sentences';
import { BackendException } from './backend_exception';
import { mustBeOk, refusalSentences } from './refusal';

const sentences = refusalSentences({
  ALREADY_LINKED: 'linked',
  FORBIDDEN: 'not here',
  other: 'no longer offered',
});

const refusedWith = (answer: { ok: boolean | null; reason?: string }): unknown => {
  try {
    return mustBeOk(answer);
  } catch (failure) {
    return failure;
  }
};

test.each([
  ['its own sentence for an answer', refusedWith({ ok: false, reason: 'ALREADY_LINKED' }), 'linked'],
  ['its own sentence for a failure', { code: 'P0001', message: 'FORBIDDEN' }, 'not here'],
  ['its own sentence for the HTTP API', new BackendException(409, 'ALREADY_LINKED'), 'linked'],
  ['the last sentence for any other answer', refusedWith({ ok: null }), 'no longer offered'],
  ['the general one without a network', new TypeError('Failed to fetch'), userErrorWording('network')],
  ['the general one for a known code', { message: 'REASON_REQUIRED' }, userErrorWording('reasonRequired')],
])('a page says %s', (_, failure, sentence) => {
  expect(sentences(failure)).toEqual(sentence);
});

test('without words of its own a page says of an answer what it says of a failure', () => {
  const refusal = refusedWith({ ok: false, reason: 'SLOT_ALREADY_TAKEN' });
  expect(refusalSentences({})(refusal)).toEqual(userErrorWording('slotNotAvailable'));
});
