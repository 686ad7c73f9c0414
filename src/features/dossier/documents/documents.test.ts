import { expect, test } from 'vitest';
import { organisationRequiredDocuments } from '../../../../contract/dossier/required_documents';
import { problemsIn } from '../../../core/form/form_problems';
import { formatIsoDate } from '../../../core/text/dates';
import { createPasswordStore } from '../../access/password/password_question';
import { findInstitutions } from '../career/institution_search_sheet';
import { ApplicationAccountStep } from '../wizards/application_account_step';
import { IdentityDocumentCapture } from './identity_document_capture';
import { requiredDocumentProblems } from './required_documents';

const kinds = organisationRequiredDocuments('PHARMACY').filter(({ code }) =>
  ['ORG_PHYSICAL_ADDRESS', 'PHARMACY_AUTHORIZATION'].includes(code),
);
const today = new Date();
const yesterday = formatIsoDate(new Date(today.getFullYear(), today.getMonth(), today.getDate() - 1));
const nextYear = `${today.getFullYear() + 1}-06-30`;

test.each<[string, object, string[]]>([
  [
    'nothing was added',
    {},
    ['ORG_PHYSICAL_ADDRESS.path', 'PHARMACY_AUTHORIZATION.path', 'PHARMACY_AUTHORIZATION.expires'],
  ],
  [
    'the last day is missing',
    { ORG_PHYSICAL_ADDRESS: { path: 'a' }, PHARMACY_AUTHORIZATION: { path: 'b' } },
    ['PHARMACY_AUTHORIZATION.expires'],
  ],
  [
    'the document has expired',
    { ORG_PHYSICAL_ADDRESS: { path: 'a' }, PHARMACY_AUTHORIZATION: { path: 'b', expires: yesterday } },
    ['PHARMACY_AUTHORIZATION.expires'],
  ],
  [
    'all is there',
    { ORG_PHYSICAL_ADDRESS: { path: 'a' }, PHARMACY_AUTHORIZATION: { path: 'b', expires: nextYear } },
    [],
  ],
])('required documents when %s', (_name, docs, missing) => {
  const found = Object.keys(requiredDocumentProblems({ docs }, kinds));
  expect(found).toEqual(missing.map((address) => `docs.${address}`));
});

test('an identity document needs a real number, its front, and a name when it is of another kind', () => {
  const problems = (values: object) => Object.keys(problemsIn([IdentityDocumentCapture], { ...values }));
  expect(problems({ id_number: 'A-1 / 2', id_type: 'OTHER_OFFICIAL_DOCUMENT' })).toEqual([
    'id_other_label',
    'id_number',
    'id_front',
  ]);
  expect(problems({ id_number: 'A-1 / 2b', id_front: 'front.jpg' })).toEqual([]);
});

test('a new account needs an address and a strong password typed twice; an existing one only the terms', () => {
  const password = createPasswordStore();
  const accepted = { terms_accepted: true, login_email: 'grace@tuvela' };
  const problems = () => Object.keys(problemsIn(ApplicationAccountStep(password), accepted));
  password.setState({ password: 'mbote-203', confirmation: 'mbote-2030' });
  expect(problems()).toEqual(['login_email', 'password', 'confirmation']);
  password.setState({ password: 'mbote-2030' });
  expect(problems()).toEqual(['login_email']);
  expect(problemsIn(ApplicationAccountStep(null), accepted)).toEqual({});
});

test('a school is found by its name, acronym or city, however it is typed', () => {
  const school = { status: 'OFFICIAL', units: [] };
  const schools = [
    { ...school, code: 'A', name: "Université de l'Uélé", acronym: null, city: 'Isiro' },
    { ...school, code: 'B', name: 'Université officielle de Bukavu', acronym: 'UOB', city: 'Bukavu' },
  ];
  const found = (text: string) => findInstitutions(schools, text).map(({ code }) => code);
  expect([' UELE ', 'uob', 'isiro', '', 'goma'].map(found)).toEqual([['A'], ['B'], ['A'], ['A', 'B'], []]);
});
