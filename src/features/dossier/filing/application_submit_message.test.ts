import { expect, test } from 'vitest';
import type { PickLocalized } from '../../../core/text/language';
import { applicationSubmitMessage } from './application_submit_message';

const english: PickLocalized = (_french, text) => text;

test.each([
  [
    { reason: 'FIELDS_MISSING', missing: ['license_number', 'education', 'legal_name'] },
    'To complete: Professional registration number, Education, legal_name',
  ],
  [{ reason: 'FIELDS_MISSING' }, 'To complete: '],
  [{ reason: 'IDENTITY_DOCUMENT_REQUIRED' }, 'First attach your identity document.'],
  [{ reason: 'NOT_A_KNOWN_REASON' }, 'This action could not be completed. Please try again.'],
  [{}, 'This action could not be completed. Please try again.'],
])('a refusal %j is told in words', (answer, message) => {
  expect(applicationSubmitMessage(english, answer)).toBe(message);
});
