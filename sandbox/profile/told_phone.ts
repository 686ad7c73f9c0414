import type { Row } from '../tables';

/** What a number that somebody tells of herself changes in her profile: another one has to be proved first. */
export const toldPhone = (profile: Readonly<Row<'profiles'>>, phone: string | null) => ({
  phone,
  phoneVerifiedAt: phone === profile.phone ? profile.phoneVerifiedAt : null,
});
