import type { ReadingPurpose } from '../../contract/teleconsultation/reports';
import type { ItemType } from '../../contract/teleconsultation/shares';
import type { Caller } from '../engine/caller';
import { Refusal } from '../engine/refusal';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { ItemShare } from './tables';

interface Item {
  id: string;
  patientId: string;
  practitionerUserId: string;
}

export const isActive = ({ revokedAt, expiresAt }: ItemShare, { clock }: World): boolean =>
  revokedAt === null && expiresAt > clock.now();

/** Who held the consultation, the patient's side, and the doctors to whom that side has opened this one item. */
export function mayRead(world: World, caller: Caller, { id, patientId, practitionerUserId }: Item): boolean {
  if (practitionerUserId === caller.userId || caller.actsFor(patientId)) return true;
  return (
    caller.isVerifiedProfessional() &&
    world.tables.itemShares.find(
      (share) => share.itemId === id && share.granteeUserId === caller.userId && isActive(share, world),
    ) !== undefined
  );
}

/** Writes the attempt of somebody who has nothing to do with a record into its log. */
export const logStranger = (world: World, caller: Caller, patientId: string, itemId: string | null = null) =>
  logAccess(world, caller, { patientId, itemId, action: 'CROSS_PATIENT_ATTEMPT', refused: true });

/**
 * Whether the caller may read an item now. Every answer leaves a line; whom nobody has ever let in is told that the
 * attempt was recorded.
 */
export function openItem(
  world: World,
  caller: Caller,
  type: ItemType,
  item: Item,
  purpose: ReadingPurpose,
): boolean {
  const userId = caller.mustBeSignedIn();
  const isAllowed = mayRead(world, caller, item);
  const wasShared = world.tables.itemShares.find(
    ({ itemId, granteeUserId }) => itemId === item.id && granteeUserId === userId,
  );
  if (!isAllowed && !wasShared) {
    whenRefused(() => logStranger(world, caller, item.patientId, item.id));
    throw new Refusal('CROSS_PATIENT_FORBIDDEN', 403);
  }
  logAccess(world, caller, {
    patientId: item.patientId,
    itemId: item.id,
    action: `${type}_${purpose === 'DOWNLOAD' ? 'DOWNLOADED' : 'READ'}`,
    purpose,
    refused: !isAllowed,
  });
  return isAllowed;
}
