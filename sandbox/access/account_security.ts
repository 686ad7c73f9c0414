import {
  type AccountSecurityProcedures,
  longestRecoveryMessage,
  recoveryReasons,
} from '../../contract/access/account_security';
import type { IdentityStatus } from '../../contract/account';
import { personCode } from '../account/person_code';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';

const overviewStatuses: Partial<Record<IdentityStatus, string>> = {
  VERIFIED: 'VERIFIED',
  SUBMITTED: 'VERIFICATION_IN_PROGRESS',
  TO_CONFIRM: 'MANUAL_REVIEW',
};

/** Somebody of the same name and birthday has an account already. */
function hasNamesake({ patients }: Tables, userId: string): boolean {
  const own = patients.find((patient) => patient.userId === userId);
  const name = own?.fullName.toLowerCase();
  return patients.all().some((other) => {
    const isSame = other.fullName.toLowerCase() === name && other.dateOfBirth === own?.dateOfBirth;
    return isSame && other.userId !== null && other.userId !== userId;
  });
}

function rolesOf({ patients, professionals, careRelations }: Tables, userId: string): string[] {
  const roles = patients.find((patient) => patient.userId === userId) ? ['PATIENT'] : [];
  const professional = professionals.get(userId);
  if (professional?.status !== 'VERIFIED') return roles;
  if (professional.profession !== 'DOCTOR') return [...roles, professional.profession];
  const isGeneralist = (professional.specialtyCode ?? 'GENERAL_MEDICINE') === 'GENERAL_MEDICINE';
  const isPrivate = careRelations.find(
    (relation) => relation.userId === userId && relation.role === 'PRIVATE_DOCTOR' && !relation.endedAt,
  );
  return [...roles, isGeneralist ? 'GENERAL_DOCTOR' : 'SPECIALIST', ...(isPrivate ? ['PRIVATE_DOCTOR'] : [])];
}

export const accountSecurityProcedures: Implementation<AccountSecurityProcedures> = {
  my_identity_overview(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const profile = tables.profiles.mustGet(userId);
    const user = tables.users.mustGet(userId);
    const isVerified = profile.identityStatus === 'VERIFIED';
    const isDoubted = !isVerified && hasNamesake(tables, userId);
    const isOwn = (row: { userId: string }) => row.userId === userId;
    return {
      status: isDoubted ? 'POTENTIAL_MATCH' : (overviewStatuses[profile.identityStatus] ?? 'UNVERIFIED'),
      person_code: personCode(userId),
      roles: rolesOf(tables, userId),
      documents: tables.identityDocuments
        .where(isOwn)
        .map(({ type, maskedNumber, status }) => ({ type, masked: maskedNumber, status })),
      recovery_requests: tables.recoveryRequests
        .where(isOwn)
        .map(({ id, status, createdAt, userNote }) => ({
          id,
          status,
          created_at: createdAt,
          user_note: userNote,
        }))
        .reverse(),
      possible_existing_account: isDoubted,
      phone: profile.phone,
      phone_verified: profile.phoneVerifiedAt !== null,
      email: user.email,
      email_verified: user.emailConfirmedAt !== null,
      represented: tables.guardianships
        .where((link) => link.guardianUserId === userId && link.status === 'VERIFIED')
        .map(({ patientId }) => patientId),
    };
  },

  my_biometric_status(_params, caller) {
    caller.mustBeSignedIn();
    return { provider_configured: false };
  },

  request_account_recovery(
    { p_reason: reason, p_message: message },
    caller,
    { recoveryRequests },
    { clock },
  ) {
    const userId = caller.mustBeSignedIn();
    if (!recoveryReasons.includes(reason)) throw new Refusal('REASON_REQUIRED');
    if (message.length > longestRecoveryMessage) throw new Refusal('MESSAGE_TOO_LONG');
    const isOpen = recoveryRequests.find(
      (request) => request.userId === userId && ['OPEN', 'INFO_REQUESTED'].includes(request.status),
    );
    if (isOpen) throw new Refusal('RECOVERY_ALREADY_REQUESTED', 409);
    recoveryRequests.insert({
      userId,
      reason,
      message,
      status: 'OPEN',
      userNote: null,
      createdAt: clock.now(),
    });
    return null;
  },

  cancel_account_recovery({ p_id }, caller, { recoveryRequests }) {
    const request = recoveryRequests.get(p_id);
    caller.must(request?.userId === caller.userId);
    if (request && ['OPEN', 'INFO_REQUESTED'].includes(request.status)) {
      recoveryRequests.update(request.id, { status: 'CANCELLED' });
    }
    return null;
  },
};
