import type { PickLocalized } from '../../../core/text/language';

interface BloodGroup {
  blood_group: string | null;
  blood_group_verified: boolean;
}

/** The blood group, with a word of it when nobody has checked it; null when it isn't known. */
export const bloodGroupText = (
  pickLocalized: PickLocalized,
  { blood_group, blood_group_verified }: BloodGroup,
): string | null =>
  blood_group &&
  (blood_group_verified
    ? blood_group
    : `${blood_group} (${pickLocalized('déclaré, non vérifié', 'reported, not verified')})`);
