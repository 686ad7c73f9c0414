import type { ScheduledDose } from '../../../../contract/workspace/nursing';
import type { SameIngredient } from '../../pharmacy/medicines/same_ingredient';

/** What the doses of one treatment have in common; no answer says to which one a dose belongs. */
const treatmentOf = ({ medication, strength, dose }: ScheduledDose): string =>
  [medication, strength, dose].join('\n');

/**
 * The nearest dose of another treatment with the same ingredient, given or still to give: whoever gives both gives twice
 * as much.
 */
export function sameMedicine(
  dose: ScheduledDose,
  doses: readonly ScheduledDose[],
  known: readonly SameIngredient[],
): ScheduledDose | undefined {
  const names = [dose.medication, ...known.flatMap((same) => (isIn(same, dose) ? same.names : []))];
  const distance = ({ scheduled_at }: ScheduledDose) =>
    Math.abs(Date.parse(scheduled_at) - Date.parse(dose.scheduled_at));
  return doses
    .filter(
      (other) =>
        other.dose_id !== dose.dose_id &&
        other.status !== 'SKIPPED' &&
        names.includes(other.medication) &&
        (treatmentOf(other) !== treatmentOf(dose) || distance(other) === 0),
    )
    .sort((one, other) => distance(one) - distance(other))[0];
}

const isIn = ({ names }: SameIngredient, { medication }: ScheduledDose): boolean =>
  medication != null && names.includes(medication);

/**
 * A dose of the same treatment beside this one that may have been given a moment ago, since no answer tells when: the one
 * before it, where that was given late, or the next one, where this one was missed.
 */
export function givenBeside(dose: ScheduledDose, doses: readonly ScheduledDose[]): ScheduledDose | undefined {
  const ofTreatment = doses.filter((other) => treatmentOf(other) === treatmentOf(dose));
  const before = ofTreatment.findLast((other) => other.scheduled_at < dose.scheduled_at);
  if (before?.status === 'TAKEN_LATE') return before;
  return ofTreatment.find(
    ({ scheduled_at, status }) =>
      scheduled_at > dose.scheduled_at && (status === 'TAKEN' || status === 'TAKEN_LATE'),
  );
}
