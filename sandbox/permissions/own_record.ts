import type { Caller } from '../engine/caller';
import { Refusal } from '../engine/refusal';
import type { Row, Tables } from '../tables';

/** The record of the signed-in person herself. */
export function ownRecord(caller: Caller, { patients }: Tables): Row<'patients'> {
  const userId = caller.mustBeSignedIn();
  const patient = patients.find((each) => each.userId === userId);
  if (!patient) throw new Refusal('FORBIDDEN');
  return patient;
}
