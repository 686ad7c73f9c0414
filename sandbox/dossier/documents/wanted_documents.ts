import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
  type RequiredDocumentKind,
} from '../../../contract/dossier/required_documents';
import type { Organisation, Professional } from '../../account/provider_tables';
import type { Tables } from '../../tables';

/** What the operator's team has asked one applicant for, beyond what everybody has to prove. */
const askedOf = ({ askedDocuments }: Tables, holderId: string): RequiredDocumentKind[] =>
  askedDocuments
    .where((asked) => asked.holderId === holderId)
    .map(({ id, label }) => ({
      code: `ASKED_${id}`,
      label_fr: label,
      label_en: label,
      authority: null,
      has_expiry: false,
    }));

export const wantedOfProfessional = (
  tables: Tables,
  { id, profession, specialtyCode }: Professional,
): RequiredDocumentKind[] => [
  ...professionalRequiredDocuments(profession, specialtyCode),
  ...askedOf(tables, id),
];

export const wantedOfOrganisation = (tables: Tables, { id, type }: Organisation): RequiredDocumentKind[] => [
  ...organisationRequiredDocuments(type),
  ...askedOf(tables, id),
];
