import type { PrivacyScope } from '../../contract/privacy';
import type { Caller } from '../engine/caller';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import type { RecordAccess } from './tables';

type Look = Pick<RecordAccess, 'patientId' | 'action'> &
  Partial<Pick<RecordAccess, 'itemId' | 'purpose' | 'refused'>>;

/** Writes a look at somebody's record into the log that she can read. */
export const logAccess = (world: World, caller: Caller, look: Look): void =>
  logDecision(world, caller.mustBeSignedIn(), look);

/** The same for what was decided about a record, also by Tuvela, which is nobody, or at another time. */
export function logDecision(
  { tables, clock }: World,
  userId: string | null,
  { at = clock.now(), ...look }: Look & { at?: string },
): void {
  tables.recordAccesses.insert({ itemId: null, purpose: null, refused: false, ...look, userId, at });
}

/** For every read of a record: lets in who may see it, and leaves a line of it, also when it was refused. */
export function mustReadRecord(world: World, caller: Caller, look: Look, scope?: PrivacyScope): void {
  const { patientId } = look;
  const isRefused = !caller.actsFor(patientId) && !caller.caresFor(patientId, scope);
  if (isRefused && caller.userId && world.tables.patients.get(patientId))
    whenRefused(() => logAccess(world, caller, { ...look, refused: true }));
  caller.mustActOrCareFor(patientId, scope);
  logAccess(world, caller, look);
}

/**
 * Whether the same look already has its line: a page asks for several things at once, and reads them again as long as it
 * lies open.
 */
function isNoted({ tables, clock }: World, { userId }: Caller, look: Look): boolean {
  const { patientId, action, itemId = null, refused = false } = look;
  const since = clock.now({ minutes: -15 });
  const isSame = (line: Readonly<RecordAccess>) =>
    line.patientId === patientId &&
    line.action === action &&
    line.userId === userId &&
    line.itemId === itemId &&
    line.refused === refused &&
    line.at >= since;
  return tables.recordAccesses.find(isSame) !== undefined;
}

/** `mustReadRecord` for several reads that are one look. */
export function mustReadTogether(world: World, caller: Caller, look: Look, scope?: PrivacyScope): void {
  const { patientId } = look;
  const refused = !caller.actsFor(patientId) && !caller.caresFor(patientId, scope);
  if (isNoted(world, caller, { ...look, refused })) caller.mustActOrCareFor(patientId, scope);
  else mustReadRecord(world, caller, look, scope);
}

/** `logAccess` for several reads that are one look. */
export function logTogether(world: World, caller: Caller, look: Look): void {
  if (!isNoted(world, caller, look)) logAccess(world, caller, look);
}
