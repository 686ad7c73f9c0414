import type { DocumentParams, RequiredDocumentRow } from '../../contract/application/documents';
import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
} from '../../src/features/application/documents/documents_by_applicant';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Organisation, Professional } from './provider_tables';

type Requirement = ReturnType<typeof organisationRequiredDocuments>[number];

export const documentsOfProfession = ({ profession, specialtyCode }: Readonly<Professional>) =>
  professionalRequiredDocuments(profession, specialtyCode);

export const documentsOfOrganisation = ({ type }: Readonly<Organisation>) =>
  organisationRequiredDocuments(type);

const authorities: Record<string, string> = {
  DOCTOR_CNOM_REGISTRATION: "Conseil national de l'Ordre des médecins (CNOM)",
  DOCTOR_SPECIALIST_TITLE: "Conseil national de l'Ordre des médecins (CNOM)",
  CARE_FACILITY_OPERATING_AUTHORIZATION: 'Ministère de la Santé publique',
  PHARMACY_AUTHORIZATION: 'Autorité congolaise de réglementation pharmaceutique (ACOREP)',
  LABORATORY_AUTHORIZATION: 'Ministère de la Santé publique',
  AMBULANCE_OPERATOR_AUTHORIZATION: 'Ministère de la Santé publique',
  INSURER_LEGAL_STATUS: 'Autorité de régulation et de contrôle des assurances (ARCA)',
};

function stateOf({ tables, clock }: World, holderId: string, code: string) {
  const document = tables.complianceDocuments
    .where((each) => each.holderId === holderId && each.code === code)
    .at(-1);
  if (document?.expiresOn && document.expiresOn < clock.today()) {
    return { status: 'CORRECTIONS_REQUIRED', reason: `Pièce expirée le ${document.expiresOn}` } as const;
  }
  return { status: document?.status ?? null, reason: document?.reason ?? null };
}

/** What an application needs, with how far each document has got. */
export const documentRows = (
  world: World,
  holderId: string,
  requirements: readonly Requirement[],
): RequiredDocumentRow[] =>
  requirements.map(({ code, label: [french, english], hasExpiry }) => ({
    code,
    label_fr: french,
    label_en: english,
    ...stateOf(world, holderId, code),
    authority: authorities[code] ?? null,
    has_expiry: hasExpiry,
  }));

export const areDocumentsComplete = (
  world: World,
  holderId: string,
  requirements: readonly Requirement[],
): boolean =>
  documentRows(world, holderId, requirements).every(
    ({ status }) => status === 'SUBMITTED' || status === 'ACCEPTED',
  );

/** Takes in a document of an application, once its photo has been stored below the holder's id. */
export function receiveDocument(
  { tables, clock, files }: World,
  holderId: string,
  requirements: readonly Requirement[],
  params: DocumentParams,
): void {
  const { p_requirement_code: code, p_document_path: path, p_expires_on: expiresOn } = params;
  if (!requirements.some((each) => each.code === code)) throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
  if (expiresOn && expiresOn < clock.today()) throw new Refusal('DOCUMENT_EXPIRED');
  if (!path.startsWith(`${holderId}/`) || !files.find('compliance-documents', path)) {
    throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
  }
  // Asked again by somebody whom the first answer didn't reach.
  if (tables.complianceDocuments.find((document) => document.path === path)) return;
  tables.complianceDocuments.insert({
    holderId,
    code,
    path,
    number: params.p_number,
    issuingAuthority: params.p_issuing_authority ?? null,
    expiresOn,
    status: 'SUBMITTED',
    reason: null,
    createdAt: clock.now(),
  });
}
