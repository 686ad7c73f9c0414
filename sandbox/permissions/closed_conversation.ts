import { fullAge } from '../../contract/family';
import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Tables } from '../tables';

const actsFor = ({ patients, guardianships }: Tables, patientId: string | null, userId: string): boolean =>
  patients.get(patientId)?.userId === userId ||
  guardianships.find((link) => link.patientId === patientId && link.guardianUserId === userId) !== undefined;

/** Whoever has come of age is written to herself, and her parents read no more of her. */
function hasOutgrown({ tables, clock }: World, conversationId: string): boolean {
  const patient = tables.patients.get(tables.conversations.mustGet(conversationId).patientId);
  if (!patient || clock.ageOf(patient.dateOfBirth) < fullAge) return false;
  const isParent = ({ userId }: { userId: string }) =>
    userId !== patient.userId && actsFor(tables, patient.id, userId);
  return tables.conversationMembers.where((each) => each.conversationId === conversationId).some(isParent);
}

/** Whether nobody reads any more what somebody writes there: it was closed, or only her own family is left. */
export function isClosedFor(userId: string, conversationId: string, world: World): boolean {
  const { tables } = world;
  const { status, patientId } = tables.conversations.mustGet(conversationId);
  const isFamily = actsFor(tables, patientId, userId);
  const others = tables.conversationMembers.where(
    (member) =>
      member.conversationId === conversationId &&
      member.userId !== userId &&
      !(isFamily && actsFor(tables, patientId, member.userId)),
  );
  /** Who isn't approved, or not any more, opens no conversation. */
  const isShutOut = (id: string) => tables.professionals.get(id) !== undefined && !mayWork(tables, id);
  const reads = (member: (typeof others)[number]) => member.leftAt === null && !isShutOut(member.userId);
  // Nor does she advise a patient in writing, also one who has only asked her, or called for help.
  const isPatient = ({ userId: id }: (typeof others)[number]) => tables.profiles.get(id)?.kind === 'PATIENT';
  const mayNotWrite = !isFamily && isShutOut(userId) && (patientId !== null || others.some(isPatient));
  const isOver = status === 'CLOSED' || hasOutgrown(world, conversationId);
  return isOver || mayNotWrite || (others.length > 0 && !others.some(reads));
}
