import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';

/** A number proves a person, so no two accounts can have it verified. */
export function mustBeFreeNumber(tables: Tables, userId: string, phone: string): void {
  const other = tables.profiles.find(
    (profile) => profile.id !== userId && profile.phone === phone && profile.phoneVerifiedAt !== null,
  );
  if (other) throw new Refusal('PHONE_ALREADY_IN_USE', 409);
}
