import type { PrivacyCentreRow, PrivacyScope } from '../../contract/privacy';
import { providerState } from '../assistant/requests';
import { isInForce } from '../engine/in_force';
import type { World } from '../engine/world';
import { legalDocuments } from '../help/legal/legal_documents';
import { legalBases } from '../permissions/legal_bases';

export const isValidationPending = legalDocuments.some(
  ({ code, status }) => code === 'PRIVACY_POLICY' && status === 'DRAFT_PENDING_LEGAL_REVIEW',
);

export interface DataOwner {
  id: string;
  userId: string | null;
}

/** Everything that lets others see one patient's record. */
export function privacyCentreOf(world: World, { id, userId }: DataOwner): PrivacyCentreRow {
  const { tables, clock } = world;
  const isTheirs = ({ patientId }: { patientId: string }) => patientId === id;
  const nameOf = (granteeId: string) => tables.profiles.get(granteeId)?.fullName ?? '';
  const consents = tables.consents.where(isTheirs);
  const scopesOf = (granteeId: string): PrivacyScope[] => [
    ...new Set(
      consents
        .filter((consent) => consent.granteeUserId === granteeId && isInForce(consent, clock))
        .flatMap(({ scopes }) => scopes),
    ),
  ];
  const professionals = tables.careRelations
    .where((relation) => isTheirs(relation) && relation.endedAt === null)
    .map((relation) => ({
      user_id: relation.userId,
      name: nameOf(relation.userId),
      scopes: scopesOf(relation.userId),
      since: relation.since,
    }))
    .filter(({ scopes }) => scopes.length > 0);
  return {
    legal_validation_pending: isValidationPending,
    consents: consents.map((consent) => ({
      id: consent.id,
      active: isInForce(consent, clock),
      grantee: nameOf(consent.granteeUserId),
      scopes: [...consent.scopes],
      purpose: consent.purpose,
      legal_basis: consent.legalBasis,
      expires_at: consent.expiresAt,
      revocable: legalBases[consent.legalBasis].revocable,
    })),
    shares: tables.itemShares.where(isTheirs).map((share) => ({
      id: share.id,
      active: isInForce(share, clock),
      grantee: nameOf(share.granteeUserId),
      item_type: share.itemType,
      expires_at: share.expiresAt,
    })),
    professionals,
    app_devices: tables.devices
      .where((device) => device.userId === userId && device.revokedAt === null)
      .map((device) => ({
        id: device.id,
        model: device.model,
        platform: device.platform,
        last_seen: device.lastSeenAt,
      })),
    measurement_devices: tables.patientDevices
      .where((device) => isTheirs(device) && device.revokedAt === null)
      .map((device) => ({
        id: device.id,
        label: device.label,
        model: tables.deviceModels.get(device.modelId)?.model_name ?? null,
      })),
    caregivers: tables.caregivers
      .where((caregiver) => isTheirs(caregiver) && caregiver.revokedAt === null)
      .map((caregiver) => ({ id: caregiver.id, name: caregiver.name })),
    requests: tables.privacyRequests
      .where(isTheirs)
      .reverse()
      .map((request) => ({
        id: request.id,
        kind: request.kind,
        status: request.status,
        details: request.details,
        response: request.response,
        legal_basis: request.legalBasis,
        due_at: request.dueAt,
      })),
    legal_bases: Object.values(legalBases),
    ai: {
      self_use: tables.aiSelfUses.get(id)?.enabled === true,
      provider_available: providerState(world) !== 'MISSING',
      professionals_with_ai_scope: professionals.filter(({ scopes }) => scopes.includes('AI_ANALYSIS'))
        .length,
    },
  };
}
