import type { StaffRow } from '../../../../contract/dossier/affiliations';
import type { StaffRegisterRow } from '../../../../contract/facility/staff';
import { foldForSearch } from '../../../core/text/fold_for_search';

const wordsOf = (text: string | null): string[] => foldForSearch(text ?? '').match(/[\p{L}\d'’]+/gu) ?? [];

/** A facility may write a name in another order than its bearer, and without her middle one. */
function isSamePerson(one: string[], other: string[]): boolean {
  const [shorter = [], longer = []] = [one, other].sort((a, b) => a.length - b.length);
  return shorter.length > 1 && shorter.every((word) => longer.includes(word));
}

const isOver = ({ status }: Pick<StaffRegisterRow, 'status'>) => status === 'ENDED' || status === 'REJECTED';

/** Who works at a facility by its own word and stands nowhere among those whom it has declared and who haven't left. */
export function undeclared(
  staff: readonly StaffRow[],
  declared: readonly Pick<StaffRegisterRow, 'name' | 'status'>[],
  searched: string,
): StaffRow[] {
  const names = declared.filter((row) => !isOver(row)).map(({ name }) => wordsOf(name));
  return staff.filter(({ status, full_name, license_number }) => {
    const name = wordsOf(full_name);
    const said = [...name, ...wordsOf(license_number)].join(' ');
    return (
      status === 'CONFIRMED' &&
      !names.some((each) => isSamePerson(each, name)) &&
      wordsOf(searched).every((word) => said.includes(word))
    );
  });
}
