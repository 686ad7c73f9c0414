import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import type { PlanItem } from '../../../../contract/measurements/plans';
import { isMap } from '../../../core/backend/json_map';

/** What a plan can ask for, in the order in which it is offered. */
export const planParameterTypes = [
  'BLOOD_PRESSURE',
  'HEART_RATE',
  'BLOOD_GLUCOSE',
  'SPO2',
  'BODY_TEMPERATURE',
  'BODY_WEIGHT',
  'HEIGHT',
  'RESPIRATORY_RATE',
  'WAIST_CIRCUMFERENCE',
  'HEAD_CIRCUMFERENCE',
  'MID_UPPER_ARM_CIRCUMFERENCE',
  'PEAK_EXPIRATORY_FLOW',
  'PAIN_SCORE',
  'URINE_OUTPUT',
] as const satisfies MeasurementTypeCode[];

/** One parameter as it stands in the form. The hours stay when it is left out or asked for by the week. */
export interface PlanChoice {
  type: MeasurementTypeCode;
  isChosen: boolean;
  count: number;
  perDay: boolean;
  /** As they were typed: "08:00, 20:00". */
  times: string;
}

/** In the order in which they were chosen. */
export const planChoicesOf = (value: unknown): PlanChoice[] =>
  Array.isArray(value) ? value.filter(isMap).map((choice) => choice as unknown as PlanChoice) : [];

const splitCheckTimes = (text: string): string[] => text.split(/[,; ]+/).filter(Boolean);

const checkTimesPattern = /^([01]\d|2[0-3]):[0-5]\d$/;

export const allCheckTimesValid = (text: string): boolean =>
  splitCheckTimes(text).every((time) => checkTimesPattern.test(time));

/** Nothing that is out of sight keeps a plan from being saved. */
export const isPlanComplete = (choices: readonly PlanChoice[]): boolean => {
  const chosen = choices.filter(({ isChosen }) => isChosen);
  return chosen.length > 0 && chosen.every(({ perDay, times }) => !perDay || allCheckTimesValid(times));
};

export const planItemsOf = (choices: readonly PlanChoice[]): PlanItem[] =>
  choices
    .filter(({ isChosen }) => isChosen)
    .map(({ type, count, perDay, times }) => {
      if (!perDay) return { type, per_week: count };
      const hours = splitCheckTimes(times);
      return { type, per_day: count, ...(hours.length > 0 && { times: hours }) };
    });

/** Puts a parameter at the end when it is chosen, so that the plan keeps the order of choosing. */
export function changeChoice(
  choices: readonly PlanChoice[],
  type: MeasurementTypeCode,
  changes: Partial<PlanChoice>,
): PlanChoice[] {
  const before = choices.find((choice) => choice.type === type) ?? {
    type,
    isChosen: false,
    count: 1,
    perDay: true,
    times: '',
  };
  const after = { ...before, ...changes };
  if (after.isChosen && !before.isChosen) {
    const anew = { ...after, count: 1, perDay: true };
    return [...choices.filter((choice) => choice.type !== type), anew];
  }
  return choices.map((choice) => (choice.type === type ? after : choice));
}
