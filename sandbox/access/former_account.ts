import { putFirst } from '../../src/core/state/put_first';
import { dropFactorsOf } from '../engine/auth/factors';
import { endSessions } from '../engine/auth/sessions';
import type { World } from '../engine/world';
import { moveEntries, returnRecord } from '../profile/joined_records';
import type { Tables } from '../tables';

/** Whoever still reads the former mailbox may be the only one to know that nobody has asked for this. */
export const tellFormerMailbox = (world: World, address: string): void =>
  world.sendMail({
    to: address,
    text: "Votre compte Tuvela s'ouvre désormais avec une autre adresse. Si vous n'avez rien demandé, contactez le support Tuvela.",
  });

/** Whoever has registered her child anew has him twice now, and would hear everything twice. */
function dropDoubleLinks({ guardianships }: Tables, userId: string): void {
  const own = guardianships.where(({ guardianUserId }) => guardianUserId === userId);
  const known = new Set<string>();
  for (const { id, patientId } of putFirst(own, ({ status }) => status === 'VERIFIED')) {
    if (known.has(patientId)) guardianships.remove(id);
    known.add(patientId);
  }
}

/**
 * Gives somebody the account back that she had before the present one. It opens with the address and the password that
 * she has now, and holds what she has entered meanwhile.
 */
export function returnAccount(world: World, presentId: string, formerId: string): void {
  const { tables } = world;
  const { users, profiles, patients, sessions } = tables;
  const { email, passwordHash, emailConfirmedAt } = users.mustGet(presentId);
  const { phone, phoneVerifiedAt } = profiles.mustGet(presentId);
  const { email: formerEmail } = users.mustGet(formerId);
  const isTheirs = ({ userId }: { userId: string }) => userId === presentId || userId === formerId;

  dropFactorsOf(world, formerId);
  endSessions(world, isTheirs);
  for (const { id } of sessions.where(isTheirs)) sessions.update(id, { holdsAccount: false });
  const record = patients.find((patient) => patient.userId === formerId);
  if (record) returnRecord(tables, presentId, record.id);
  moveEntries(tables, presentId, formerId);
  dropDoubleLinks(tables, formerId);
  users.update(formerId, { email, passwordHash, emailConfirmedAt, newEmail: null });
  if (phone) profiles.update(formerId, { phone, phoneVerifiedAt });
  tellFormerMailbox(world, formerEmail);
}
