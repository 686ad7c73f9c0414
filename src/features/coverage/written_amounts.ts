import { toMinorUnits } from '../../core/text/money';
import { parseDecimalField } from '../../core/text/numbers';
import type { Wording } from '../../core/text/wording';
import { unclearAmount } from '../../core/text/written_number';

/** Here nothing is counted, priced or paid below nothing. */
const belowZero = (typed: string): Wording | null =>
  Number(parseDecimalField(typed)) < 0
    ? ['Indiquez un nombre à partir de 0.', 'Enter a number from 0 on.']
    : null;

/** Why an amount of money that somebody has typed can't be taken; null when it is clear. */
export const amountProblem = (typed: string): Wording | null => unclearAmount(typed) ?? belowZero(typed);

/** A typed amount in whole minor units; null when it can't be taken. */
export const centsIn = (typed: string): number | null =>
  amountProblem(typed) ? null : toMinorUnits(Number(parseDecimalField(typed)));

/** How many days or persons something is for. */
export const countQuestion = <Kind extends 'whole' | 'decimal', Name extends string>(
  kind: Kind,
  name: Name,
  label: Wording,
) => ({ kind, name, label, check: belowZero }) as const;

/** Terms in the words of whoever offers them. */
export const termsQuestion = <Name extends string>(name: Name, label: Wording) =>
  ({ kind: 'text', name, label, lines: 2 }) as const;
