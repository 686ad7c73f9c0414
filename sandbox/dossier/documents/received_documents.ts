import type { DocumentParams, RequiredDocumentRow } from '../../../contract/dossier/documents';
import type { RequiredDocumentKind } from '../../../contract/dossier/required_documents';
import { Refusal } from '../../engine/refusal';
import type { World } from '../../engine/world';
import type { Tables } from '../../tables';
import type { ComplianceDocument } from '../tables';

/** All that were sent of one paper, the newest last: that one counts. */
export const versionsOf = ({ complianceDocuments }: Tables, holderId: string, code: string) =>
  complianceDocuments.where((each) => each.holderId === holderId && each.code === code);

/** Whether an earlier version still holds, while a newer one is checked or has been refused. */
export const isStillCovered = (
  { tables, clock }: World,
  { id, holderId, code }: ComplianceDocument,
): boolean =>
  versionsOf(tables, holderId, code).some(
    (other) =>
      other.id !== id &&
      other.status === 'ACCEPTED' &&
      (other.expiresOn === null || other.expiresOn >= clock.today()),
  );

function stateOf({ tables, clock }: World, holderId: string, code: string) {
  const document = versionsOf(tables, holderId, code).at(-1);
  if (document?.expiresOn && document.expiresOn < clock.today()) {
    return { status: 'CORRECTIONS_REQUIRED', reason: `Pièce expirée le ${document.expiresOn}` } as const;
  }
  // To whoever has sent it, both are on their way.
  const status = document?.status === 'UNDER_REVIEW' ? 'SUBMITTED' : (document?.status ?? null);
  return { status, reason: document?.reason ?? null } as const;
}

/** What an application needs, with how far each document has got. */
export const documentRows = (
  world: World,
  holderId: string,
  wanted: readonly RequiredDocumentKind[],
): RequiredDocumentRow[] =>
  wanted.map((document) => ({ ...document, ...stateOf(world, holderId, document.code) }));

export const areDocumentsComplete = (
  world: World,
  holderId: string,
  wanted: readonly RequiredDocumentKind[],
): boolean =>
  documentRows(world, holderId, wanted).every(
    ({ status }) => status === 'SUBMITTED' || status === 'ACCEPTED',
  );

/** Takes in a document of an application, once its photo has been stored below the holder's id. */
export function receiveDocument(
  { tables, clock, files }: World,
  holderId: string,
  wanted: readonly RequiredDocumentKind[],
  params: DocumentParams,
): void {
  const { p_requirement_code: code, p_document_path: path, p_expires_on: expiresOn } = params;
  if (!wanted.some((each) => each.code === code)) throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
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
