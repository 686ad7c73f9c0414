import {
  canBe,
  type MeasurementTypeCode,
  meantBy,
  measurementType,
  measurementTypes,
  unitOf,
} from '../../../contract/measurements/measurement_types';
import type { JsonMap } from '../backend/json_map';
import type { Meant, SelectQuestion, TextQuestion } from '../form/form_item';
import { textOf } from '../form/text_answer';
import { formatQuantity, parseDecimalField } from '../text/numbers';
import type { Wording } from '../text/wording';
import { preferredUnit, unitsOf } from './preferred_unit';

/** How a form asks for a value; it is the same for a patient, at a bed, in an ambulance and during a pregnancy. */
export interface AskedVital {
  type: MeasurementTypeCode;
  unit: string;
  /** In which unit it is typed in instead, and how many of these make one of the other. */
  inSmaller?: { unit: string; perUnit: number; highest: number };
}

/** So a newborn is weighed. */
export const grams = { unit: 'g', perUnit: 1000, highest: 13_000 };

const written = (value: number): Wording => [formatQuantity('fr', value), formatQuantity('en', value)];

/** Says between which values a number must lie: "impossible" alone tells nobody what to type. */
function impossible({ type, unit, inSmaller }: AskedVital, isSecond = false): Wording {
  const { units = {}, second, isWhole } = measurementType(type) ?? {};
  const bounds = isSecond ? second?.bounds : units[unit]?.bounds;
  const [low, high] = bounds ?? [0, 0];
  const lowest = written(low * (inSmaller?.perUnit ?? 1));
  const highest = written(inSmaller?.highest ?? high);
  const ends = (index: 0 | 1) => [lowest[index], highest[index]];
  if (isWhole) {
    return [
      `Entrez un nombre entier de ${ends(0).join(' à ')}.`,
      `Enter a whole number from ${ends(1).join(' to ')}.`,
    ];
  }
  const behind = inSmaller?.unit ?? unit;
  return [
    `Valeur impossible : de ${ends(0).join(' à ')} ${behind}.`,
    `Impossible value: from ${ends(1).join(' to ')} ${behind}.`,
  ];
}

/** What is wrong with a text that was typed as a vital sign; null when it can be one. */
export function vitalProblem(asked: AskedVital, text: string): Wording | null {
  const { type, unit, inSmaller } = asked;
  const value = parseDecimalField(text);
  const isPossible =
    value != null &&
    value <= (inSmaller?.highest ?? value) &&
    canBe(type, value / (inSmaller?.perUnit ?? 1), unit);
  return isPossible ? null : impossible(asked);
}

/** "13/8", typed into the field of the systolic pressure. */
const asSaid = /^\s*([\d.,]+)\s*[/-]\s*([\d.,]+)\s*$/;

const isUpper = (value: number) => canBe('BLOOD_PRESSURE', value, 'mmHg');
const isLower = (value: number) => canBe('BLOOD_PRESSURE', value, 'mmHg', true);

/** The pressure that somebody means who writes it as she says it, "13/8" for 130/80; null where it is plain. */
function meantPressure(systolic: string, diastolic: string): number[] | null {
  const typed = asSaid.exec(systolic)?.slice(1) ?? [systolic, diastolic];
  const [first, second] = typed.map(parseDecimalField);
  if (typeof first !== 'number' || (typeof second !== 'number' && typed[1]?.trim())) return null;
  const upper = isUpper(first) ? first : first * 10;
  const numbers = [upper];
  if (typeof second === 'number') {
    // Of "19/11" the second number alone could be a pressure.
    const isSaid = (upper !== first || !isLower(second)) && second * 10 < upper;
    numbers.push(isSaid ? second * 10 : second);
  }
  const [, lower = 0] = numbers;
  const isOne = isUpper(upper) && lower < upper && (numbers.length === 1 || isLower(lower));
  return isOne && numbers.join() !== [systolic, diastolic].filter(Boolean).join() ? numbers : null;
}

/** What is wrong with a diastolic pressure beside the systolic one, which may be all that could be heard. */
function diastolicProblem(systolic: string, diastolic: string): Wording | null {
  const [upper, lower] = [systolic, diastolic].map(parseDecimalField);
  if (typeof upper !== 'number')
    return ['Il manque la tension systolique.', 'The systolic blood pressure is missing.'];
  // That is said there.
  if (!isUpper(upper)) return null;
  if (typeof lower !== 'number' || !isLower(lower))
    return impossible({ type: 'BLOOD_PRESSURE', unit: 'mmHg' }, true);
  return lower < upper ? null : ['Plus basse que la systolique', 'Lower than the systolic one'];
}

interface Look {
  label?: Wording;
  /** The label says it. */
  isUnitInLabel?: true;
  required?: true;
  /** Of somebody whose heart has stopped nothing is counted: a zero is a finding. */
  mayBeZero?: true;
  when?: (values: JsonMap) => boolean;
}

type NumberQuestion<Name extends string> = TextQuestion & {
  kind: 'decimal';
  name: Name;
  when?: Look['when'];
};

type Asked = Look & Partial<AskedVital>;

/** What may have been meant by a number that can't be one: "375" by 37.5 °C, "3,2" by 3200 g. */
function meantVital({ type, unit, inSmaller }: AskedVital, text: string): number | null {
  const value = parseDecimalField(text);
  if (value == null) return null;
  if (!inSmaller) return meantBy(type, value, unit);
  return canBe(type, value, unit) && !canBe(type, value / inSmaller.perUnit, unit)
    ? value * inSmaller.perUnit
    : null;
}

const isZero = (text: string): boolean => parseDecimalField(text) === 0;

/** Asks for a vital sign in one unit. */
export function vital<const Name extends string>(
  name: Name,
  type: MeasurementTypeCode,
  how: Asked & { required: true; when?: never },
): NumberQuestion<Name> & { required: true };
export function vital<const Name extends string>(
  name: Name,
  type: MeasurementTypeCode,
  how?: Asked,
): NumberQuestion<Name>;
export function vital<const Name extends string>(
  name: Name,
  type: MeasurementTypeCode,
  how: Asked = {},
): NumberQuestion<Name> {
  const {
    unit = unitOf(type),
    inSmaller,
    label = measurementTypes[type].name,
    isUnitInLabel,
    mayBeZero,
    ...look
  } = how;
  const asked = { type, unit, inSmaller };
  return {
    ...look,
    kind: 'decimal',
    name,
    label,
    ...(!isUnitInLabel && { unit: inSmaller?.unit ?? unit }),
    check: (text) => (mayBeZero && isZero(text) ? null : vitalProblem(asked, text)),
    meant(text) {
      const value = meantVital(asked, text);
      return value == null ? null : { text: written(value), answers: { [name]: value } };
    },
  };
}

/** Asks for both numbers of a blood pressure, of which the lower one can't always be heard. */
export function pressure<const Upper extends string, const Lower extends string>(
  [upper, lower]: readonly [Upper, Lower],
  [upperLabel, lowerLabel]: readonly [Wording, Wording],
  look: Omit<Look, 'label'> = {},
): [NumberQuestion<Upper>, NumberQuestion<Lower>] {
  const meant = (_text: string, beside: JsonMap): Meant | null => {
    const [first, second] = meantPressure(textOf(beside[upper]), textOf(beside[lower])) ?? [];
    if (first === undefined) return null;
    if (second === undefined) return { text: String(first), answers: { [upper]: first } };
    return { text: `${first}/${second}`, answers: { [upper]: first, [lower]: second } };
  };
  return [
    { ...vital(upper, 'BLOOD_PRESSURE', { ...look, label: upperLabel }), meant },
    {
      ...vital(lower, 'BLOOD_PRESSURE', { ...look, label: lowerLabel }),
      check: (text, values) =>
        look.mayBeZero && isZero(text) ? null : diastolicProblem(textOf(values[upper]), text),
      meant,
    },
  ];
}

/** In which other unit a value can be one that can't be one in this; null where it isn't the unit that is wrong. */
export function otherUnitOf(type: MeasurementTypeCode, text: string, unit: string): string | null {
  const value = parseDecimalField(text);
  if (value == null || canBe(type, value, unit)) return null;
  return unitsOf(type).find((each) => canBe(type, value, each)) ?? null;
}

/** Asks for a vital sign that instruments show in different units: hers is chosen, and she is asked when it can't be. */
export function inUnits<const Name extends string, const Unit extends string>(
  name: Name,
  unitName: Unit,
  type: MeasurementTypeCode,
  look: Look = {},
) {
  const units = unitsOf(type);
  const chosen = (values: JsonMap): string =>
    units.find((each) => each === values[unitName]) ?? preferredUnit(type);
  const unitQuestion = {
    kind: 'select',
    look: 'segments',
    name: unitName,
    label: ['Unité', 'Unit'],
    options: Object.fromEntries(units.map((unit) => [unit, unit])),
    when: look.when,
  } as const satisfies SelectQuestion & { when: unknown };
  const fields = units.map((unit) => ({
    ...vital(name, type, { ...look, unit }),
    when: (values: JsonMap) => (look.when?.(values) ?? true) && chosen(values) === unit,
    meant(text: string): Meant | null {
      const other = otherUnitOf(type, text, unit);
      return other == null ? null : { text: `${text} ${other}`, answers: { [unitName]: other } };
    },
  }));
  return [unitQuestion, ...fields] as const;
}

/** Only the numbers that were filled in. */
export const filledIn = <Name extends string>(
  numbers: Readonly<Record<Name, number | null>>,
): Partial<Record<Name, number>> =>
  Object.fromEntries(Object.entries(numbers).filter(([, value]) => value !== null)) as Partial<
    Record<Name, number>
  >;
