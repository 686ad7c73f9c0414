import { expect, test } from 'vitest';
import { organisationTypes } from '../../../contract/dossier/organisation';
import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
} from '../../../src/features/dossier/documents/documents_by_applicant';
import { documentsOfOrganisation, documentsOfProfession, type WantedDocument } from './wanted_documents';

const told = (documents: WantedDocument[]) => documents.map(({ code, has_expiry }) => [code, has_expiry]);
const asked = (documents: readonly { code: string; hasExpiry: boolean }[]) =>
  documents.map(({ code, hasExpiry }) => [code, hasExpiry]);

test('the application asks for the documents without which it would not be taken in', () => {
  for (const type of organisationTypes) {
    expect(asked(organisationRequiredDocuments(type))).toEqual(told(documentsOfOrganisation({ type })));
  }
  for (const profession of ['DOCTOR', 'NURSE', 'MIDWIFE', 'OTHER']) {
    for (const specialtyCode of [null, 'GENERAL_MEDICINE', 'PEDIATRICS']) {
      const documents = documentsOfProfession({ profession, specialtyCode });
      expect(asked(professionalRequiredDocuments(profession, specialtyCode))).toEqual(told(documents));
    }
  }
});
