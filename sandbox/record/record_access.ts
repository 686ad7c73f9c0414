import type { Caller } from '../engine/caller';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import type { RecordAccess } from './tables';

type Look = Pick<RecordAccess, 'patientId' | 'action'> &
  Partial<Pick<RecordAccess, 'itemId' | 'purpose' | 'refused'>>;

/** Writes a look at somebody's record into the log that she can read. */
export function logAccess({ tables, clock }: World, caller: Caller, look: Look): void {
  tables.recordAccesses.insert({
    itemId: null,
    purpose: null,
    refused: false,
    ...look,
    userId: caller.mustBeSignedIn(),
    at: clock.now(),
  });
}

/** For every read of a record: lets in who may see it, and leaves a line of it, also when it was refused. */
export function mustReadRecord(world: World, caller: Caller, look: Look): void {
  const { patientId } = look;
  const isRefused = !caller.actsFor(patientId) && !caller.caresFor(patientId);
  if (isRefused && caller.userId && world.tables.patients.get(patientId))
    whenRefused(() => logAccess(world, caller, { ...look, refused: true }));
  caller.mustActOrCareFor(patientId);
  logAccess(world, caller, look);
}
