import type { Row, Tables } from '../tables';
import { openChildRecord } from './child_record';

/** Stands for the birthday of somebody whom nobody has identified yet; no age comes of it. */
const unknownDay = 'unknown';

/** Null where nobody knows it yet. */
export const birthdayOf = ({ dateOfBirth }: Readonly<Row<'patients'>>): string | null =>
  dateOfBirth === unknownDay ? null : dateOfBirth;

/** Opens a record in which others write until they know who the person is. */
export function openUnidentifiedRecord(
  tables: Tables,
  createdAt: string,
  knownAs?: string,
): Readonly<Row<'patients'>> {
  // An accident brings several at once, and each has a bed and doses of her own.
  const nobody = 'Patient non identifié';
  const isTaken = (name: string) => tables.patients.find(({ fullName }) => fullName === name) !== undefined;
  let name = nobody;
  for (let number = 2; isTaken(name); number += 1) name = `${nobody} ${number}`;
  return openChildRecord(tables, {
    fullName: knownAs ?? name,
    dateOfBirth: unknownDay,
    sex: 'UNDISCLOSED',
    createdAt,
  });
}
