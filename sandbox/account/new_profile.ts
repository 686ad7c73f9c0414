import { accountKinds } from '../../contract/account';
import type { User } from '../engine/auth/tables';
import type { World } from '../engine/world';

/** The profile begins with what was typed at sign-up. */
export function createProfile(world: World, { id, metadata, createdAt }: Readonly<User>): void {
  const text = (key: string) => (typeof metadata[key] === 'string' && metadata[key] ? metadata[key] : null);
  world.tables.profiles.insert({
    id,
    kind: accountKinds.find((each) => each === metadata.account_kind) ?? 'PATIENT',
    status: 'ACTIVE',
    fullName: text('full_name') ?? '',
    lastName: text('last_name'),
    middleName: text('middle_name'),
    firstName: text('first_name'),
    locale: metadata.locale === 'en' ? 'en' : 'fr',
    phone: null,
    phoneVerifiedAt: null,
    nationalityCode: null,
    photoPath: null,
    identityStatus: 'NOT_SUBMITTED',
    createdAt,
  });
}
