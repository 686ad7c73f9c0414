import { expect, test } from 'vitest';
import type { ContactParams } from '../../../../contract/dossier/organisation';
import {
  knownPeople,
  organisationContactsList,
  organisationPayload,
  signaturePayload,
} from './organisation_payload';
import { extrasPayload, professionalPayload } from './professional_payload';
import { normaliseInternationalPhone } from './sent_values';

test.each([
  ['0812345678', '+243812345678'],
  ['243812345678', '+243812345678'],
  ['00 32 470 12 34 56', '+32470123456'],
  ['+33 (0)6', null],
  ['', null],
])('the telephone number %o is sent as %o', (typed, sent) => {
  expect(normaliseInternationalPhone(typed)).toBe(sent);
});

test('a professional is sent with what her profession implies, and without what she left out', () => {
  const form = { kind: 'NURSE', phone: '0812345678', schedule: '  ', competences: [' ', 'Urgences'] };
  expect(professionalPayload(form)).toMatchObject({
    p_profession: 'NURSE',
    p_licensing_body: 'Ordre national des infirmiers du Congo (ONIC)',
    p_languages: ['fr'],
    p_details: { phone: '+243812345678', competences: ['Urgences'] },
  });
  expect(professionalPayload({ kind: 'PARAMEDIC', languages: [] })).toMatchObject({
    p_licensing_body: null,
    p_languages: [],
    p_details: {},
  });
  expect(professionalPayload({ kind: 'NURSE', specialty: 'CARDIOLOGY' }).p_specialty).toBeNull();
});

test('a career is only sent when there is something to tell of it', () => {
  expect(extrasPayload({ kind: 'NURSE', workplaces: [], practice_start_date: null })).toBeNull();
  const specialties = [{ code: 'CARDIOLOGY', is_primary: true }, { is_primary: false }];
  expect(extrasPayload({ kind: 'NURSE', specialties })).toBeNull();
  expect(extrasPayload({ kind: 'DOCTOR', specialties, practice_start_year: 2011 })).toEqual({
    practice_start_date: null,
    practice_start_year: 2011,
    specialties: [{ code: 'CARDIOLOGY', is_primary: true, areas: [] }],
  });
});

test('an organisation is sent with its people, as far as they are named', () => {
  const form = {
    org_type: 'PHARMACY',
    legal_name: ' Pharmacie Kilemfu ',
    phone: 'au comptoir',
    services: [],
    opening_days: ['Lundi'],
    manager: { last_name: 'LUKUSA', first_name: 'Didier', phone: '0812345678' },
    contact1: { first_name: 'Rachel' },
  };
  expect(organisationPayload(form)).toEqual({
    p_type: 'PHARMACY',
    p_legal_name: 'Pharmacie Kilemfu',
    p_zone_code: null,
    p_address: null,
    p_phone: 'au comptoir',
    p_registration_number: null,
    p_details: { opening_days: ['Lundi'] },
  });
  expect(organisationContactsList(form)).toEqual([
    {
      role: 'MANAGER',
      last_name: 'LUKUSA',
      middle_name: null,
      first_name: 'Didier',
      function_title: 'Gérant',
      phone: '+243812345678',
      email: null,
    },
  ]);
  const representative = {
    ...organisationContactsList(form)[0],
    role: 'LEGAL_REPRESENTATIVE',
  } as ContactParams;
  const known = knownPeople([representative, ...organisationContactsList(form)]);
  expect(known.others).toEqual([representative]);
  expect(organisationContactsList(known.form)).toEqual(organisationContactsList(form));
  expect(signaturePayload({ signatory_name: ' Lukusa Didier ' })).toEqual({
    p_signatory_name: 'Lukusa Didier',
    p_function: 'Gérant',
  });
});
