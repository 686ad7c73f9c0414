import { expect, test } from 'vitest';
import { missingAnswer, problemsIn } from '../../../core/form/form_problems';
import { createZoneCascade } from '../../../core/geo/zone_cascade';
import { createPasswordStore } from '../../access/password/password_question';
import { draftOf, formOf } from './registration_draft';
import { isUnderAge, readRegistration } from './registration_questions';
import { registrationSteps } from './registration_steps';

test.each([
  ['2008-03-10', new Date(2026, 2, 10), false],
  ['2008-03-11', new Date(2026, 2, 10), true],
  ['2008-02-29', new Date(2026, 1, 28), true],
  ['2008-02-29', new Date(2026, 2, 1), false],
])('born on %s, on %s: under age %s', (day, today, isUnder) => {
  expect(isUnderAge(day, today)).toBe(isUnder);
});

const signedIn = registrationSteps(createZoneCascade(4), null);
const password = createPasswordStore();
const signUp = registrationSteps(createZoneCascade(4), password);

const person = { lastName: 'MBUYI', firstName: 'Aline', sex: 'FEMALE', dateOfBirth: '1990-01-01' };
const address = { phone: '+243812345678', provinceCode: 'CD-KN', addressLine: 'N° 12' };
const other = { idFrontPath: 'front', idNumber: '1234', idType: 'OTHER_OFFICIAL_DOCUMENT' };

test.each<[string, typeof signUp, number, object, string[]]>([
  ['a complete person', signUp, 0, person, []],
  ['only a blank for a name', signUp, 0, { ...person, lastName: '  ' }, ['lastName']],
  ['a birthday too long ago', signUp, 0, { ...person, dateOfBirth: '1890-01-01' }, ['dateOfBirth']],
  ['a birthday to come', signUp, 0, { ...person, dateOfBirth: '2999-01-01' }, ['dateOfBirth']],
  ['an address without e-mail, signed in', signedIn, 1, address, []],
  ['an address without e-mail, not signed in', signUp, 1, address, ['email']],
  ['no province', signedIn, 1, { ...address, provinceCode: null }, ['provinceCode']],
  ['no document', signUp, 3, {}, []],
  ['a number of blanks', signUp, 3, { idNumber: '   ' }, []],
  ['a number without a photo', signUp, 3, { idNumber: 'A1-23' }, ['idFrontPath']],
  ['a photo without a number', signUp, 3, { idFrontPath: 'front' }, ['idNumber']],
  ['another document without a name', signUp, 3, other, ['idOtherLabel']],
  ['no password and no consent', signUp, 4, {}, ['password', 'termsAccepted']],
  ['a reviewed registration', signedIn, 4, { termsAccepted: true }, []],
])('%s', (_, steps, step, form, wrong) => {
  expect(Object.keys(problemsIn(steps[step]?.items ?? [], { ...form }))).toEqual(wrong);
});

test('nobody has to choose a province from a list that could not be read', async () => {
  const zones = createZoneCascade(4);
  const items = registrationSteps(zones, null)[1]?.items ?? [];
  expect(problemsIn(items, { ...address, provinceCode: '' })).toEqual({ provinceCode: missingAnswer });
  zones.steps.setState((steps) => steps.map((step) => ({ ...step, hasFailed: true })), true);
  expect(problemsIn(items, { ...address, provinceCode: '' })).toEqual({});
});

test('a registration that waits on a phone fills in the form again, also its days', () => {
  const form = {
    ...person,
    ...address,
    nationalityCode: 'OTHER',
    idExpires: '2031-12-31',
    termsAccepted: true,
  };
  const draft = JSON.parse(JSON.stringify(draftOf(form)));
  expect(draft).toMatchObject({
    dateOfBirth: '1990-01-01T00:00:00.000',
    nationalityCode: null,
    accountKind: 'PATIENT',
    idType: 'NATIONAL_ID_CARD',
    contactName: '',
  });
  expect(readRegistration(formOf(draft) ?? {})).toEqual(readRegistration(form));
});

test('an older or damaged draft is read as far as it goes', () => {
  const form = formOf({ firstName: 'Aline', termsAccepted: 'true', dateOfBirth: 'soon' });
  expect(readRegistration(form ?? {})).toMatchObject({
    firstName: 'Aline',
    termsAccepted: false,
    dateOfBirth: null,
    idType: 'NATIONAL_ID_CARD',
  });
  for (const value of [{ firstName: 7 }, ['Aline'], null]) expect(formOf(value)).toBeNull();
});
