import { hasOrganisationType, OrganisationTypeByKind } from '../../contract/account';
import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
  type RequiredDocumentKind,
} from '../../contract/dossier/required_documents';
import type { PayeeDocumentRow, PayeeDossierRow, PayeeDossierStatus } from '../../contract/payments';
import { putFirst } from '../../src/core/state/put_first';
import { areDocumentsComplete, documentRows, versionsOf } from '../dossier/documents/received_documents';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { PayeeDossier } from './tables';

export interface Payee {
  /** The professional's or the facility's; the account's own before an application has begun. */
  id: string;
  userId: string;
  name: string;
  wanted: readonly RequiredDocumentKind[];
}

/** Whom an account is paid for: somebody has a dossier from the day of signing up. */
export function payeeOf(tables: Tables, userId: string): Payee | null {
  const { kind, fullName } = tables.profiles.get(userId) ?? {};
  // Insurers pay, and aren't paid.
  if (!kind || kind === 'PATIENT' || kind === 'INSURANCE') return null;
  const name = fullName ?? '';
  if (!hasOrganisationType(kind)) {
    const professional = tables.professionals.get(userId) ?? { profession: kind, specialtyCode: null };
    return {
      id: userId,
      userId,
      name,
      wanted: professionalRequiredDocuments(professional.profession, professional.specialtyCode),
    };
  }
  const facility = tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
  return {
    id: facility?.id ?? userId,
    userId,
    name: facility?.legalName ?? name,
    wanted: organisationRequiredDocuments(facility?.type ?? OrganisationTypeByKind[kind]),
  };
}

/** Until it is replaced, a document that Kelapo has refused holds everything up. */
function isHeldUp({ complianceDocuments }: Tables, payee: Payee, dossier: PayeeDossier | undefined) {
  const refused = complianceDocuments.get(dossier?.refused?.documentId);
  if (!refused) return false;
  const newest = complianceDocuments
    .where(({ holderId, code }) => holderId === payee.id && code === refused.code)
    .at(-1);
  return newest?.id === refused.id;
}

export function dossierStatusOf(world: World, payee: Payee): PayeeDossierStatus {
  const { tables } = world;
  const dossier = tables.payeeDossiers.get(payee.id);
  const rows = documentRows(world, payee.id, payee.wanted);
  const isToBeCompleted = rows.some(
    ({ status }) => status === 'CORRECTIONS_REQUIRED' || status === 'REJECTED',
  );
  if (dossier?.status === 'EXTENSION_ACTIVE' || dossier?.status === 'SUSPENDED') return dossier.status;
  if (isToBeCompleted || isHeldUp(tables, payee, dossier)) return 'REJECTED';
  if (dossier) return dossier.status;
  return areDocumentsComplete(world, payee.id, payee.wanted) ? 'UNDER_REVIEW' : 'DRAFT';
}

/** One word for whatever has to be sent again. */
const toldStatus = (status: string): string => (status === 'REJECTED' ? 'CORRECTIONS_REQUIRED' : status);

function documentsOf(world: World, payee: Payee): PayeeDocumentRow[] {
  const { tables } = world;
  const dossier = tables.payeeDossiers.get(payee.id);
  const isVerified = dossier?.status === 'EXTENSION_ACTIVE' || dossier?.status === 'SUSPENDED';
  const checked = isVerified ? 'VERIFIED' : 'PENDING';
  const isFacility = payee.id !== payee.userId;
  const identity = isFacility
    ? undefined
    : tables.identityDocuments.where((each) => each.userId === payee.userId).at(-1);
  const sides = [identity?.frontPath && 'FRONT', identity?.backPath && 'BACK'] as const;
  const ofIdentity = sides.flatMap((side) =>
    side && identity
      ? {
          code: identity.type,
          side,
          tuvela_status: toldStatus(identity.status),
          kelapo_status: checked,
          reason: null,
        }
      : [],
  );
  const others = documentRows(world, payee.id, payee.wanted).flatMap(({ code, status, reason }) => {
    if (status === null) return [];
    const isRefused = versionsOf(tables, payee.id, code).at(-1)?.id === dossier?.refused?.documentId;
    return {
      code,
      side: null,
      tuvela_status: toldStatus(status),
      kelapo_status: isRefused ? 'REJECTED' : checked,
      reason: isRefused ? (dossier?.refused?.reason ?? null) : reason,
    };
  });
  // What she has to send again comes first.
  return putFirst(
    [...ofIdentity, ...others],
    ({ tuvela_status, kelapo_status }) =>
      kelapo_status === 'REJECTED' || tuvela_status === 'CORRECTIONS_REQUIRED',
  );
}

const referenceOf = (prefix: string, { id }: Payee) => `${prefix}-${id.slice(0, 8).toUpperCase()}`;

/** Where Kelapo stands with what it was sent. */
const requestStatuses: Partial<Record<PayeeDossierStatus, string>> = {
  TRANSMITTED: 'SUBMITTED',
  EXTENSION_ACTIVE: 'APPROVED',
  SUSPENDED: 'APPROVED',
};

export function payeeDossiersOf(world: World, userId: string): PayeeDossierRow[] {
  const payee = payeeOf(world.tables, userId);
  if (!payee) return [];
  const dossier = world.tables.payeeDossiers.get(payee.id);
  const status = dossierStatusOf(world, payee);
  const requestStatus = dossier?.refused && status === 'REJECTED' ? 'REJECTED' : requestStatuses[status];
  return [
    {
      name: payee.name,
      status,
      code: referenceOf('BEN', payee),
      extension_masked: dossier?.extension ? `•••• ${dossier.extension.slice(-4)}` : null,
      request: requestStatus ? { code: referenceOf('DEM', payee), status: requestStatus } : null,
      documents: documentsOf(world, payee),
      missing: documentRows(world, payee.id, payee.wanted).map((document) => ({
        state: document.status ?? 'MISSING',
        label_fr: document.label_fr,
        label_en: document.label_en,
      })),
    },
  ];
}
