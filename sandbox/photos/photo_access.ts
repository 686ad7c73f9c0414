import { type Caller, isLetIn } from '../engine/caller';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { PhotoCase } from './tables';

/** As long as a link to a photo holds: what is read within it belongs to one look. */
const oneLook = { minutes: -15 };

/** Whether the caller is the doctor whom the patient has chosen, and still lets see her photos. */
export const isReviewer = (caller: Caller, { patientId, reviewerUserId }: PhotoCase): boolean =>
  reviewerUserId === caller.userId && caller.caresFor(patientId, 'DERMATOLOGY_IMAGES');

/** For every read of a case or of its photos: one that isn't by the patient's side leaves a line, refused or not. */
export function mayReadCase(world: World, caller: Caller, caseId: string): boolean {
  const { tables, clock } = world;
  const photoCase = tables.photoCases.get(caseId);
  if (!photoCase || !caller.userId) return false;
  const { patientId } = photoCase;
  if (caller.actsFor(patientId)) return true;
  const refused = !isReviewer(caller, photoCase);
  const isNoted = tables.recordAccesses.find(
    (look) =>
      look.itemId === caseId &&
      look.userId === caller.userId &&
      look.refused === refused &&
      look.at > clock.now(oneLook),
  );
  if (!isNoted) logAccess(world, caller, { patientId, action: 'PHOTO_READ', itemId: caseId, refused });
  return !refused;
}

/** Whoever waits for the opinion of a doctor who doesn't see the photos any more can send them to another one. */
export function freeLostCases({ tables, clock }: World): void {
  const { photoCases } = tables;
  for (const { id, patientId, reviewerUserId, reviewNote } of photoCases.where(
    ({ status }) => status === 'AWAITING_REVIEW',
  )) {
    if (isLetIn(tables, clock, reviewerUserId, patientId, 'DERMATOLOGY_IMAGES')) continue;
    const status = reviewNote === null ? 'OPEN' : 'REVIEWED';
    photoCases.update(id, { status, reviewerUserId: null, sentAt: null });
  }
}
