/*
 * Checks which confirmed colleagues `undeclared` still lists, given one declaration and some
 * searched words.
 */
import { expect, test } from 'vitest';
import type { StaffRow } from '../../../../contract/dossier/affiliations';
import type { StaffStatus } from '../../../../contract/facility/staff';
import { undeclared } from './undeclared';

/**
 * Only the fields that `undeclared` reads are filled in, hence the cast. The fixed number lets a
 * search for "onic-204" find her by part of it, in other letter case.
 */
const colleague = (full_name: string | null) =>
  ({ full_name, license_number: 'ONIC-20418', status: 'CONFIRMED' }) as StaffRow;

test.each<[string | null, string, string, boolean, StaffStatus?]>([
  ['Kabongo Mutombo Clarisse', 'KABONGO MUTOMBO Clarisse', '', false],
  ['Clarisse Kabongo', 'KABONGO MUTOMBO Clarisse', '', false],
  ['Kabongo Mutombo Clarisse', 'KABONGO MUTOMBO Sarah', '', true],
  ['Kabongo Mutombo Clarisse', 'MBUYI Élodie', 'onic-204', true],
  ['Kabongo Mutombo Clarisse', 'MBUYI Élodie', 'Sarah', false],
  [null, 'MBUYI Élodie', '', true],
  // Whoever left by her declaration and works there all the same is not out of sight.
  ['Kabongo Mutombo Clarisse', 'KABONGO MUTOMBO Clarisse', '', true, 'ENDED'],
])(
  'whether %s is yet to be declared beside %s, searched for "%s"',
  (name, declared, searched, isListed, status = 'APPROVED') => {
    // With one colleague going in, a length of 1 or 0 says whether she is listed. The declaration
    // counts as `APPROVED` unless the case names a status.
    expect(undeclared([colleague(name)], [{ name: declared, status }], searched)).toHaveLength(
      isListed ? 1 : 0,
    );
  },
);
