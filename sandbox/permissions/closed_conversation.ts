import { mayWork } from '../engine/at_work';
import type { Tables } from '../tables';

const actsFor = ({ patients, guardianships }: Tables, patientId: string | null, userId: string): boolean =>
  patients.get(patientId)?.userId === userId ||
  guardianships.find((link) => link.patientId === patientId && link.guardianUserId === userId) !== undefined;

/** Whether nobody reads any more what somebody writes there: it was closed, or only her own family is left. */
export function isClosedFor(userId: string, conversationId: string, tables: Tables): boolean {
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
  // Nor does she advise a patient in writing.
  const mayNotWrite = patientId !== null && !isFamily && isShutOut(userId);
  return status === 'CLOSED' || mayNotWrite || (others.length > 0 && !others.some(reads));
}
