import { longestRequestDetails, type PrivacyProcedures } from '../../contract/privacy';
import { endSessions } from '../engine/auth/sessions';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { isInForce } from '../engine/in_force';
import { endCare } from '../permissions/care_relations';
import { legalBases } from '../permissions/legal_bases';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import { accessRightsOf } from './access_rights';
import { type DataOwner, privacyCentreOf } from './centre';
import { privacyHistory } from './history';

const daysToAnswer = 30;

/** Whose data it is. Organisations have no medical record, but an account: it then stands under the account's id. */
function ownerOf(caller: Caller, tables: Tables, patientId: string | null): DataOwner {
  if (patientId !== null) {
    caller.mustActFor(patientId);
    return tables.patients.mustGet(patientId);
  }
  const userId = caller.mustBeSignedIn();
  return tables.patients.find((patient) => patient.userId === userId) ?? { id: userId, userId };
}

export const privacyProcedures: Implementation<PrivacyProcedures> = {
  my_privacy_center: ({ p_patient }, caller, tables, world) =>
    privacyCentreOf(world, ownerOf(caller, tables, p_patient)),

  my_privacy_history: ({ p_patient, p_limit }, caller, tables, world) =>
    privacyHistory(world, caller, ownerOf(caller, tables, p_patient).id).slice(0, p_limit),

  my_access_rights({ p_patient }, caller, tables, world) {
    caller.must(caller.isVerifiedProfessional());
    return accessRightsOf(world, caller, tables.patients.mustGet(p_patient));
  },

  revoke_consent({ p_consent }, caller, tables, world) {
    const consent = tables.consents.mustGet(p_consent);
    const { patientId } = consent;
    caller.mustActFor(patientId);
    caller.must(legalBases[consent.legalBasis].revocable);
    if (!isInForce(consent, world.clock)) return null;
    tables.consents.update(consent.id, { revokedAt: world.clock.now() });
    logAccess(world, caller, { patientId, action: 'PRIVACY_CONSENT_REVOKED', itemId: consent.id });
    return null;
  },

  end_professional_access({ p_patient, p_member }, caller, tables, world) {
    const { id: patientId } = ownerOf(caller, tables, p_patient);
    if (!endCare(world, patientId, p_member)) return null;
    logAccess(world, caller, { patientId, action: 'PRIVACY_PROFESSIONAL_ACCESS_ENDED', itemId: p_member });
    return null;
  },

  revoke_device({ p_device_id }, caller, tables, world) {
    const { id, userId } = tables.devices.mustGet(p_device_id);
    const owner = tables.patients.find((patient) => patient.userId === userId);
    caller.must(userId === caller.userId || (owner !== undefined && caller.actsFor(owner.id)));
    const isOnIt = (session: { deviceId: string | null }) => session.deviceId === id;
    endSessions(world, isOnIt);
    for (const session of tables.sessions.where(isOnIt)) {
      tables.sessions.update(session.id, { holdsAccount: false });
    }
    tables.devices.update(id, { revokedAt: world.clock.now(), mayReturn: true });
    return null;
  },

  revoke_caregiver({ p_link }, caller, tables, world) {
    const { id, patientId, revokedAt } = tables.caregivers.mustGet(p_link);
    caller.mustActFor(patientId);
    if (revokedAt) return null;
    tables.caregivers.update(id, { revokedAt: world.clock.now() });
    logAccess(world, caller, { patientId, action: 'PRIVACY_CONSENT_REVOKED', itemId: id });
    return null;
  },

  submit_privacy_request({ p_patient, p_kind, p_details }, caller, tables, world) {
    const { id: patientId } = ownerOf(caller, tables, p_patient);
    const { id: itemId } = tables.privacyRequests.insert({
      patientId,
      kind: p_kind,
      status: 'SUBMITTED',
      details: p_details?.slice(0, longestRequestDetails) ?? null,
      response: null,
      legalBasis: null,
      createdAt: world.clock.now(),
      dueAt: world.clock.now({ days: daysToAnswer }),
    });
    logAccess(world, caller, { patientId, action: 'PRIVACY_REQUEST_SUBMITTED', itemId });
    return null;
  },

  cancel_privacy_request({ p_request }, caller, tables, world) {
    const { id: itemId, patientId, status } = tables.privacyRequests.mustGet(p_request);
    caller.must(patientId === caller.userId || caller.actsFor(patientId));
    if (status === 'CANCELLED') return null;
    caller.must(status === 'SUBMITTED');
    tables.privacyRequests.update(itemId, { status: 'CANCELLED' });
    logAccess(world, caller, { patientId, action: 'PRIVACY_REQUEST_CANCELLED', itemId });
    return null;
  },
};
