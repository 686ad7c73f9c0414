import { fullAge } from '../../contract/family';
import { longestShare, type ShareProcedures } from '../../contract/teleconsultation/shares';
import type { Caller } from '../engine/caller';
import { addYears } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import { isActive, logStranger } from './open_item';

const longestShareOfChild = 7;

const isChild = ({ tables, clock }: World, patientId: string) =>
  clock.ageOf(tables.patients.mustGet(patientId).dateOfBirth) < fullAge;

const no = (reason: 'CROSS_PATIENT_FORBIDDEN' | 'SHARE_DURATION_INVALID' | 'GRANTEE_NOT_ALLOWED') =>
  ({ ok: false, reason }) as const;

const itemOf = ({ transcripts, consultationReports }: Tables, type: string, id: string) =>
  type === 'TRANSCRIPT'
    ? transcripts.get(id)
    : consultationReports.find((report) => report.id === id && report.status === 'SIGNED');

export const shareProcedures: Implementation<ShareProcedures> = {
  my_item_shares({ p_patient }, caller, { itemShares, profiles }, world) {
    caller.mustActFor(p_patient);
    return itemShares
      .where(({ patientId }) => patientId === p_patient)
      .map((share) => ({
        id: share.id,
        item_type: share.itemType,
        grantee: profiles.get(share.granteeUserId)?.fullName ?? '',
        active: isActive(share, world),
        expires_at: share.expiresAt,
      }))
      .reverse()
      .sort((one, other) => Number(other.active) - Number(one.active));
  },

  share_item(asked, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const { p_patient: patientId, p_item_type: itemType, p_item: itemId, p_grantee: granteeUserId } = asked;
    const item = itemOf(tables, itemType, itemId);
    if (!caller.actsFor(patientId) || item?.patientId !== patientId) {
      const owner = item?.patientId ?? patientId;
      if (tables.patients.get(owner)) logStranger(world, caller, owner, item?.id);
      return no('CROSS_PATIENT_FORBIDDEN');
    }
    const most = isChild(world, patientId) ? longestShareOfChild : longestShare;
    if (!Number.isInteger(asked.p_days) || asked.p_days < 1 || asked.p_days > most) {
      return no('SHARE_DURATION_INVALID');
    }
    const isVerified = tables.professionals.get(granteeUserId)?.status === 'VERIFIED';
    if (!isVerified || granteeUserId === userId) return no('GRANTEE_NOT_ALLOWED');

    const expiresAt = world.clock.now({ days: asked.p_days });
    // Sharing once more changes the end, so that one withdrawal is enough.
    const known = tables.itemShares.find(
      (share) => share.itemId === itemId && share.granteeUserId === granteeUserId && isActive(share, world),
    );
    if (known) tables.itemShares.update(known.id, { expiresAt });
    else {
      tables.itemShares.insert({
        patientId,
        itemType,
        itemId,
        granteeUserId,
        sharedByUserId: userId,
        createdAt: world.clock.now(),
        expiresAt,
        revokedAt: null,
      });
    }
    logAccess(world, caller, { patientId, itemId, action: 'ITEM_SHARED' });
    const payload = { [itemType === 'TRANSCRIPT' ? 'transcript_id' : 'report_id']: itemId };
    world.notify(granteeUserId, { category: 'MEDICAL', titleKey: 'notifItemShared', payload });
    // The other parent hears of what one of them has decided for a child.
    world.notifyGuardians(patientId, { category: 'MEDICAL', titleKey: 'notifMinorItemShared' }, userId);
    return { ok: true };
  },

  revoke_item_share({ p_share }, caller, { itemShares }, world) {
    const share = itemShares.mustGet(p_share);
    caller.mustActFor(share.patientId);
    if (!isActive(share, world)) return null;
    itemShares.update(share.id, { revokedAt: world.clock.now() });
    const { patientId, itemId } = share;
    logAccess(world, caller, { patientId, itemId, action: 'ITEM_SHARE_REVOKED' });
    return null;
  },

  minor_rights_summary({ p_patient }, caller, { patients }, world) {
    caller.mustActFor(p_patient);
    const isMinor = isChild(world, p_patient);
    return {
      is_minor: isMinor,
      share_max_days: isMinor ? longestShareOfChild : null,
      majority_on: isMinor ? addYears(patients.mustGet(p_patient).dateOfBirth, fullAge) : null,
    };
  },

  item_access_history({ p_patient, p_limit }, caller, { recordAccesses, profiles }, world) {
    mustBeTheirs(world, caller, p_patient);
    return recordAccesses
      .where(
        ({ patientId, action, itemId, userId }) =>
          patientId === p_patient &&
          // Decisions that concern no item stand in the history of privacy.
          !action.startsWith('PRIVACY_') &&
          // Her own visits to her record would push out those of others.
          (itemId !== null || userId !== caller.userId),
      )
      .reverse()
      .sort((one, other) => other.at.localeCompare(one.at))
      .slice(0, p_limit)
      .map(({ userId, action, refused, at }) => ({
        who: profiles.get(userId)?.fullName ?? '',
        is_me: userId === caller.userId,
        action,
        outcome: refused ? 'DENIED' : 'ALLOWED',
        at,
      }));
  },
};

/** Who looked at a record is for nobody else to know. */
function mustBeTheirs(world: World, caller: Caller, patientId: string): void {
  caller.mustBeSignedIn();
  if (caller.actsFor(patientId)) return;
  if (world.tables.patients.get(patientId)) whenRefused(() => logStranger(world, caller, patientId));
  throw new Refusal('FORBIDDEN');
}
