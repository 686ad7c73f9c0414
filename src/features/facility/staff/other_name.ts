import type { StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { isSamePerson } from './same_person';

type Named = Pick<
  StaffDeclarationDetail,
  'last_name' | 'middle_name' | 'first_name' | 'linked_name' | 'can_manage'
>;

/** Whoever holds the code of an invitation can link her account: a manager reads when it may be somebody else's. */
export function useOtherName(detail: Named): string | null {
  const pickLocalized = usePickLocalized();
  const { last_name, middle_name, first_name, linked_name, can_manage } = detail;
  if (!can_manage || !linked_name) return null;
  if (isSamePerson(joinNames(last_name, middle_name, first_name), linked_name)) return null;
  return pickLocalized(
    `Le compte relié porte un autre nom : ${linked_name}.`,
    `The linked account has another name: ${linked_name}.`,
  );
}
