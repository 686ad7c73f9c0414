import { expect, test } from 'vitest';
import {
  type CheckedRegistration,
  checkStep,
  isFlawless,
  isUnderAge,
  type Problems,
} from './registration_checks';
import { newRegistrationDraft, type RegistrationDraft } from './registration_draft';

test.each([
  ['2008-03-10', new Date(2026, 2, 10), false],
  ['2008-03-11', new Date(2026, 2, 10), true],
  ['2008-02-29', new Date(2026, 1, 28), true],
  ['2008-02-29', new Date(2026, 2, 1), false],
  [null, new Date(2026, 2, 10), false],
])('born on %s, on %s: under age %s', (day, today, isUnder) => {
  expect(isUnderAge(day, today)).toBe(isUnder);
});

function problemsOf(
  step: number,
  draft: Partial<RegistrationDraft>,
  more: Partial<CheckedRegistration> = {},
): Problems {
  const found = checkStep(step, {
    draft: newRegistrationDraft(draft),
    newPassword: null,
    hasProvinces: true,
    ...more,
  });
  return Object.fromEntries(Object.entries(found).filter(([, problem]) => problem));
}

const person = { lastName: 'MBUYI', firstName: 'Aline', sex: 'FEMALE', dateOfBirth: '1990-01-01' };
const address = { phone: '0812345678', provinceCode: 'CD-KN', addressLine: 'N° 12' };
const signUp = { newPassword: { password: 'mbote-2030', confirmation: 'mbote-2030' } };

test.each<[string, number, Partial<RegistrationDraft>, Partial<CheckedRegistration>, Problems]>([
  ['a complete person', 0, person, {}, {}],
  ['only a blank for a name', 0, { ...person, lastName: '  ' }, {}, { lastName: 'missing' }],
  ['no birthday', 0, { ...person, dateOfBirth: null }, {}, { dateOfBirth: 'missing' }],
  ['a birthday to come', 0, { ...person, dateOfBirth: '2999-01-01' }, {}, { dateOfBirth: 'underAge' }],
  ['a birthday too long ago', 0, { ...person, dateOfBirth: '1890-01-01' }, {}, { dateOfBirth: 'birthday' }],
  ['an address without e-mail, signed in', 1, address, {}, {}],
  ['an address without e-mail, not signed in', 1, address, signUp, { email: 'email' }],
  ['eight digits', 1, { ...address, phone: '81234567' }, {}, { phone: 'phone' }],
  ['no province', 1, { ...address, provinceCode: null }, {}, { provinceCode: 'missing' }],
  ['no list of provinces', 1, { ...address, provinceCode: null }, { hasProvinces: false }, {}],
  ['no document', 3, {}, {}, {}],
  ['a number of blanks', 3, { idNumber: '   ' }, {}, {}],
  ['a number without a photo', 3, { idNumber: 'A1-23' }, {}, { idFrontPath: 'frontPhoto' }],
  ['a photo without a number', 3, { idFrontPath: 'front' }, {}, { idNumber: 'missing' }],
  ['a number too short', 3, { idFrontPath: 'front', idNumber: 'A-1-2' }, {}, { idNumber: 'missing' }],
  [
    'another document without a name',
    3,
    { idFrontPath: 'front', idNumber: '1234', idType: 'OTHER_OFFICIAL_DOCUMENT' },
    {},
    { idOtherLabel: 'missing' },
  ],
  ['a good password', 4, { termsAccepted: true }, signUp, {}],
  ['terms that nobody has accepted', 4, {}, {}, { termsAccepted: 'missing' }],
  [
    'a weak password, typed differently',
    4,
    { termsAccepted: true },
    { newPassword: { password: '0123456789', confirmation: '012345678' } },
    { password: 'password', confirmation: 'confirmation' },
  ],
])('%s', (_, step, draft, more, expected) => {
  const found = problemsOf(step, draft, more);
  expect(found).toEqual(expected);
  expect(isFlawless(found)).toBe(Object.keys(expected).length === 0);
});
