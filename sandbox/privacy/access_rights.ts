import { fullAge } from '../../contract/family';
import { type AccessRightsRow, longestEmergencyAccess, privacyScopes } from '../../contract/privacy';
import type { Caller } from '../engine/caller';
import { isInForce } from '../engine/in_force';
import type { World } from '../engine/world';
import type { Patient } from '../profile/tables';
import { isValidationPending } from './centre';

/** What a professional may see of a patient, by the same rule that decides each of her reads. */
export function accessRightsOf(
  { tables, clock }: World,
  caller: Caller,
  { id, dateOfBirth }: Readonly<Patient>,
): AccessRightsRow {
  const isHers = (grant: { patientId: string; granteeUserId: string }) =>
    grant.patientId === id && grant.granteeUserId === caller.userId;
  const allowed = privacyScopes.filter((scope) => caller.caresFor(id, scope));
  const consents = tables.consents.where((consent) => isHers(consent) && isInForce(consent, clock));
  const shares = tables.itemShares.where((share) => isHers(share) && isInForce(share, clock));
  const hasAccess = allowed.length > 0 || shares.length > 0;
  return {
    legal_validation_pending: isValidationPending,
    allowed_scopes: allowed,
    denied_scopes: privacyScopes.filter((scope) => !allowed.includes(scope)),
    consents: consents.map(({ purpose, legalBasis, expiresAt }) => ({
      purpose,
      legal_basis: legalBasis,
      expires_at: expiresAt,
    })),
    shares: shares.map(({ itemType, expiresAt }) => ({ item_type: itemType, expires_at: expiresAt })),
    restrictions: [
      // Whoever isn't let in doesn't learn the patient's age either.
      ...(hasAccess ? [] : ['NO_ACTIVE_CONSENT' as const]),
      ...(hasAccess && clock.ageOf(dateOfBirth) < fullAge ? ['MINOR_PATIENT' as const] : []),
      'TRANSCRIPTS_OWN_CONSULTATIONS_ONLY',
      'EVERY_ACCESS_LOGGED_AND_VISIBLE_TO_PATIENT',
      'PATIENT_CAN_WITHDRAW_AT_ANY_TIME',
    ],
    emergency: { break_glass_max_minutes: longestEmergencyAccess },
  };
}
