import type { EducationEntry, SpecialtyEntry } from '../../contract/dossier/professional';
import { Table } from '../engine/table';

/** One version of a document that an application needs; the newest of its code counts. */
export interface ComplianceDocument {
  id: string;
  /** The professional's or the organisation's id. */
  holderId: string;
  code: string;
  /** In the bucket "compliance-documents". */
  path: string;
  number: string | null;
  issuingAuthority: string | null;
  expiresOn: string | null;
  status: 'SUBMITTED' | 'UNDER_REVIEW' | 'ACCEPTED' | 'REJECTED' | 'CORRECTIONS_REQUIRED';
  reason: string | null;
  createdAt: string;
}

/** A document that the operator's team wants from one applicant alone. */
export interface AskedDocument {
  id: string;
  holderId: string;
  label: string;
}

/** Who runs an organisation, and who answers for it. */
export interface OrganisationContact {
  id: string;
  organisationId: string;
  role: string;
  lastName: string;
  middleName: string | null;
  firstName: string;
  functionTitle: string | null;
  phone: string | null;
  email: string | null;
}

/** The manager's signature under an application; the id is the organisation's. */
export interface ApplicationSignature {
  id: string;
  signatoryName: string;
  functionTitle: string;
  signedAt: string;
}

export interface Education extends EducationEntry {
  id: string;
  status: 'VERIFIED' | 'REJECTED' | null;
}

/** A facility that isn't on the platform. */
export interface OtherWorkplace {
  name: string;
  city: string | null;
  type: string | null;
  memberNumber: string | null;
}

/** What a professional tells of her working life, beside the affiliations; the id is the user's. */
export interface Career {
  id: string;
  practiceStartDate: string | null;
  practiceStartYear: number | null;
  specialties: SpecialtyEntry[];
  education: Education[];
  otherWorkplaces: OtherWorkplace[];
  /** The id of an organisation or the name of another facility. */
  mainWorkplace: string | null;
}

export const createApplicationTables = () => ({
  complianceDocuments: new Table<ComplianceDocument>(),
  askedDocuments: new Table<AskedDocument>(),
  organisationContacts: new Table<OrganisationContact>(),
  applicationSignatures: new Table<ApplicationSignature>(),
  careers: new Table<Career>(),
});
