import { expect, test } from 'vitest';
import { draftFromJson, draftToJson, newRegistrationDraft, tidyDraft } from './registration_draft';

const stored = (value: unknown) => JSON.parse(JSON.stringify(value));

test('a draft that is kept and read again is the same, also its days', () => {
  const draft = newRegistrationDraft({
    lastName: 'MBUYI',
    dateOfBirth: '1990-05-07',
    idExpires: '2031-12-31',
    nationalityCode: null,
    termsAccepted: true,
  });
  expect(stored(draftToJson(draft))).toMatchObject({ dateOfBirth: '1990-05-07T00:00:00.000' });
  expect(draftFromJson(stored(draftToJson(draft)))).toEqual(draft);
});

test('what an older or damaged draft lacks has its usual value', () => {
  const draft = draftFromJson({ firstName: 'Aline', termsAccepted: 'true', dateOfBirth: 'soon' });
  expect(draft).toEqual(newRegistrationDraft({ firstName: 'Aline', nationalityCode: null }));
  for (const value of [{ firstName: 7 }, ['Aline'], null]) expect(draftFromJson(value)).toBeNull();
});

test('what was typed is tidied before it is kept', () => {
  const draft = newRegistrationDraft({
    lastName: ' mbuyi  wa kalonji ',
    firstName: ' marie-claire  ',
    phone: '+243 81 234 56 78',
    contactPhone: ' 12 ',
  });
  expect(tidyDraft(draft)).toMatchObject({
    lastName: 'MBUYI WA KALONJI',
    firstName: 'Marie-Claire',
    phone: '+243812345678',
    contactPhone: '12',
  });
});
