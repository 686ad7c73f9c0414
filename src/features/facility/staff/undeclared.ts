import type { StaffRow } from '../../../../contract/dossier/affiliations';
import type { StaffRegisterRow } from '../../../../contract/facility/staff';
import { isSamePerson, wordsOf } from './same_person';

/** She has left, or was never taken on. */
export const isOver = ({ status }: Pick<StaffRegisterRow, 'status'>) =>
  status === 'ENDED' || status === 'REJECTED';

/** Who works at a facility by its own word and stands nowhere among those whom it has declared and who haven't left. */
export function undeclared(
  staff: readonly StaffRow[],
  declared: readonly Pick<StaffRegisterRow, 'name' | 'status'>[],
  searched: string,
): StaffRow[] {
  const names = declared.filter((row) => !isOver(row)).map(({ name }) => name);
  return staff.filter(({ status, full_name, license_number }) => {
    const said = wordsOf([full_name, license_number].join(' ')).join(' ');
    return (
      status === 'CONFIRMED' &&
      !names.some((each) => isSamePerson(each, full_name)) &&
      wordsOf(searched).every((word) => said.includes(word))
    );
  });
}
