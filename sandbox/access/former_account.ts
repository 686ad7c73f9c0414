import { dropFactorsOf } from '../engine/auth/factors';
import { endSessions } from '../engine/auth/sessions';
import type { Table } from '../engine/table';
import type { World } from '../engine/world';
import { returnRecord } from '../profile/joined_records';
import type { Tables } from '../tables';

/** Whatever one account has done or been told belongs to the other from now on. */
function moveAccount(tables: Tables, from: string, to: string): void {
  for (const table of Object.values(tables) as unknown as Table<{ id: string }>[]) {
    for (const { id, ...row } of table.all()) {
      const text = JSON.stringify(row);
      const moved = text.includes(from) ? JSON.parse(text.replaceAll(from, to)) : row;
      if (id !== from) {
        if (moved !== row) table.update(id, moved);
        continue;
      }
      table.remove(id);
      // What both have once, such as a profile, stays as it was in the account that remains.
      if (!table.get(to)) table.insert({ ...moved, id: to });
    }
  }
}

/** Whoever still reads the former mailbox may be the only one to know that nobody has asked for this. */
export const tellFormerMailbox = (world: World, address: string): void =>
  world.sendMail({
    to: address,
    text: "Votre compte Tuvela s'ouvre désormais avec une autre adresse. Si vous n'avez rien demandé, contactez le support Tuvela.",
  });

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
  moveAccount(tables, presentId, formerId);
  users.update(formerId, { email, passwordHash, emailConfirmedAt, newEmail: null });
  if (phone) profiles.update(formerId, { phone, phoneVerifiedAt });
  tellFormerMailbox(world, formerEmail);
}
