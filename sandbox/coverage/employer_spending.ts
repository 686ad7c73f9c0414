import { fewestToShow } from '../../contract/coverage/employers';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { type BilledCare, byCategory } from './billed_care';
import type { ProgrammeEmployee } from './tables';

type Employed = Pick<ProgrammeEmployee, 'addedOn' | 'leftOn'> & { membershipId: string | undefined };

/**
 * What an insurer has paid in a year for those whom a company employed on the day of their care. What a few have spent
 * would tell their employer of it, and so would a total that falls when one of them leaves.
 */
export function employersSpending(
  care: readonly Pick<BilledCare, 'membershipId' | 'lines'>[],
  employees: readonly Employed[],
  year: string,
): [ServiceCategory, number][] {
  const isTheirs = (id: string, day: string) =>
    employees.some(
      ({ membershipId, addedOn, leftOn }) =>
        membershipId === id && day >= addedOn && (leftOn === null || day <= leftOn),
    );
  const counted = care.map(({ membershipId, lines }) => ({
    membershipId,
    lines: lines.filter(({ serviceDate: day }) => day.startsWith(year) && isTheirs(membershipId, day)),
  }));
  const peopleIn = (category: ServiceCategory) =>
    new Set(
      counted.flatMap(({ membershipId, lines }) =>
        lines.some((line) => line.category === category && line.insurerMinor) ? membershipId : [],
      ),
    ).size;
  return byCategory(counted, 'insurerMinor').filter(([category]) => peopleIn(category) >= fewestToShow);
}
