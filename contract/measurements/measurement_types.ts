/** Both ends belong to it. */
export type Span = readonly [lowest: number, highest: number];

interface Unit {
  /** What can be a value at all. Anything else was mistyped, or belongs to another unit. */
  bounds: Span;
  /** How many of this unit make one of the first unit of the type. */
  perFirst?: number;
  /** With how many decimals a value is written that was converted and not read. */
  decimals: number;
}

/** What to expect of a patient younger than that, in the first unit of the type. */
export interface Ranges {
  underMonths: number;
  /** Where most healthy people are. */
  usual: Span;
  /** Outside of it a patient needs somebody now, whatever else is known of her. */
  safe: Span;
}

export interface MeasurementType {
  name: readonly [french: string, english: string];
  /** Readings of one type are compared in the first one. */
  units: Readonly<Record<string, Unit>>;
  /** A score knows no halves. */
  isWhole?: true;
  /** One value stands for a whole day. */
  isDayTotal?: true;
  /** By age, the youngest first. */
  ranges?: readonly Ranges[];
  /** The diastolic pressure: in the same unit, below the first value, and missing when it can't be heard. */
  second?: { bounds: Span; ranges: readonly Ranges[] };
}

const noEnd = Number.POSITIVE_INFINITY;
const anything: Span = [0, noEnd];

const months = { newborn: 1, youngInfant: 2, infant: 12, small: 60, child: 144, grown: noEnd };

const ranges = (under: keyof typeof months, usual: Span, safe: Span): Ranges => ({
  underMonths: months[under],
  usual,
  safe,
});

/** In one unit, which is the usual case. */
const only = (unit: string, lowest: number, highest: number, decimals = 0) => ({
  [unit]: { bounds: [lowest, highest] as const, decimals },
});

/**
 * What a vital sign is, for whoever enters, lists, draws, reports or judges one. The safe ranges end where the danger
 * signs of the World Health Organization begin, and for grown-ups where a hospital's early warning score sends for a
 * doctor at once.
 */
export const measurementTypes = {
  BLOOD_PRESSURE: {
    name: ['Tension artérielle', 'Blood pressure'],
    units: only('mmHg', 30, 300),
    ranges: [
      ranges('newborn', [60, 90], [60, 110]),
      ranges('infant', [70, 105], [70, 120]),
      ranges('small', [80, 110], [75, 130]),
      ranges('child', [90, 120], [80, 140]),
      ranges('grown', [100, 139], [90, 179]),
    ],
    second: {
      bounds: [10, 200],
      ranges: [
        ranges('newborn', [30, 60], [20, 75]),
        ranges('infant', [35, 70], [25, 85]),
        ranges('small', [40, 70], [30, 90]),
        ranges('child', [50, 80], [35, 95]),
        ranges('grown', [60, 89], [40, 109]),
      ],
    },
  },
  HEART_RATE: {
    name: ['Pouls', 'Pulse'],
    units: only('bpm', 20, 300),
    ranges: [
      ranges('newborn', [100, 165], [90, 190]),
      ranges('infant', [100, 160], [80, 190]),
      ranges('small', [80, 140], [65, 170]),
      ranges('child', [70, 120], [55, 145]),
      ranges('grown', [50, 100], [40, 130]),
    ],
  },
  BODY_TEMPERATURE: {
    name: ['Température', 'Temperature'],
    units: only('°C', 25, 45, 1),
    ranges: [
      ranges('youngInfant', [36.5, 37.5], [35.5, 37.9]),
      ranges('small', [36, 37.9], [35.5, 39.4]),
      ranges('grown', [36, 37.9], [35, 39.9]),
    ],
  },
  SPO2: {
    name: ['Saturation en oxygène', 'Oxygen saturation'],
    units: only('%', 30, 100),
    ranges: [ranges('grown', [94, noEnd], [90, noEnd])],
  },
  BLOOD_GLUCOSE: {
    name: ['Glycémie', 'Blood glucose'],
    units: {
      'mmol/L': { bounds: [0.5, 50], decimals: 1 },
      'mg/dL': { bounds: [10, 900], decimals: 0, perFirst: 18.016 },
    },
    ranges: [ranges('newborn', [2.6, 7], [2.6, 10]), ranges('grown', [4, 10], [3, 16.6])],
  },
  BODY_WEIGHT: { name: ['Poids', 'Weight'], units: only('kg', 0.3, 400, 1) },
  HEIGHT: { name: ['Taille', 'Height'], units: only('cm', 25, 260, 1) },
  RESPIRATORY_RATE: {
    name: ['Fréquence respiratoire', 'Breathing rate'],
    units: only('/min', 3, 150),
    ranges: [
      ranges('youngInfant', [30, 59], [20, 59]),
      ranges('infant', [25, 49], [20, 69]),
      ranges('small', [20, 39], [15, 59]),
      ranges('child', [15, 29], [10, 39]),
      ranges('grown', [12, 20], [9, 29]),
    ],
  },
  WAIST_CIRCUMFERENCE: {
    name: ['Périmètre abdominal', 'Waist circumference'],
    units: only('cm', 20, 250, 1),
  },
  HEAD_CIRCUMFERENCE: {
    name: ['Périmètre crânien', 'Head circumference'],
    units: only('cm', 20, 70, 1),
  },
  MID_UPPER_ARM_CIRCUMFERENCE: {
    name: ['Périmètre brachial', 'Mid-upper arm circumference'],
    units: only('cm', 5, 60, 1),
    // Tells from half a year on who is starving.
    ranges: [
      { underMonths: 6, usual: anything, safe: anything },
      ranges('small', [12.5, noEnd], [11.5, noEnd]),
    ],
  },
  PEAK_EXPIRATORY_FLOW: {
    name: ['Débit expiratoire de pointe', 'Peak expiratory flow'],
    units: only('L/min', 30, 900),
  },
  PAIN_SCORE: {
    name: ['Douleur (0 à 10)', 'Pain (0 to 10)'],
    units: only('/10', 0, 10),
    isWhole: true,
    ranges: [ranges('grown', [0, 3], anything)],
  },
  URINE_OUTPUT: {
    name: ['Diurèse (24 h)', 'Urine output (24 h)'],
    units: only('mL/24h', 0, 15_000),
    ranges: [ranges('child', anything, anything), ranges('grown', [800, 2500], [400, 6000])],
  },
  INTRAOCULAR_PRESSURE: {
    name: ['Tension oculaire', 'Eye pressure'],
    units: only('mmHg', 2, 80),
    ranges: [ranges('grown', [10, 21], [5, 30])],
  },
  GLASGOW_SCORE: {
    name: ['Score de Glasgow', 'Glasgow score'],
    units: only('/15', 3, 15),
    isWhole: true,
    ranges: [ranges('grown', [15, noEnd], [13, noEnd])],
  },
  STEPS: { name: ['Pas', 'Steps'], units: only('pas/j', 0, 150_000), isDayTotal: true },
  SLEEP_DURATION: { name: ['Sommeil', 'Sleep'], units: only('min', 0, 1440) },
  // Kept as a drawing, never as a number.
  ECG: { name: ['ECG', 'ECG'], units: {} },
} as const satisfies Record<string, MeasurementType>;

export type MeasurementTypeCode = keyof typeof measurementTypes;

/** False for a code that only a newer backend knows. */
export const isMeasurementType = (code: string): code is MeasurementTypeCode =>
  Object.hasOwn(measurementTypes, code);

export const measurementType = (code: string): MeasurementType | null =>
  isMeasurementType(code) ? measurementTypes[code] : null;

/** The unit in which values of a type are compared, and typed in where nobody chooses another one. */
export const unitOf = (code: MeasurementTypeCode): string =>
  Object.keys(measurementTypes[code].units)[0] ?? '';

export const isWithin = (value: number, [lowest, highest]: Span): boolean =>
  value >= lowest && value <= highest;

/** Whether a type is taken in that unit, and a value can be one at all; the second value has bounds of its own. */
export function canBe(code: string, value: number, unit: string, isSecond = false): boolean {
  const type = measurementType(code);
  const taken = type?.units[unit];
  const bounds = isSecond ? type?.second?.bounds : taken?.bounds;
  return (
    taken !== undefined &&
    bounds !== undefined &&
    isWithin(value, bounds) &&
    (type?.isWhole !== true || Number.isInteger(value))
  );
}

/** The same value in another unit of its type. */
export function convertMeasurement(code: string, value: number, from: string, to: string): number {
  const { [from]: given, [to]: wanted } = measurementType(code)?.units ?? {};
  if (from === to || !given || !wanted) return value;
  const { perFirst = 1, decimals } = wanted;
  return Number(((value / (given.perFirst ?? 1)) * perFirst).toFixed(decimals));
}

const monthLength = 30.4375 * 86_400_000;

interface TakenValue {
  type: string;
  unit: string;
  measuredAt: string;
  /** The patient's birthday. */
  bornOn: string;
}

/** Where a value may lie at the patient's age, in the unit in which it was read. */
export function spanAt(
  { type: code, unit, measuredAt, bornOn }: TakenValue,
  range: 'usual' | 'safe',
  isSecond = false,
): Span {
  const { units = {}, ranges, second } = measurementType(code) ?? {};
  const [firstUnit = unit] = Object.keys(units);
  const months = (Date.parse(measuredAt) - Date.parse(bornOn)) / monthLength;
  const byAge = isSecond ? second?.ranges : ranges;
  const [lowest, highest] = byAge?.find(({ underMonths }) => months < underMonths)?.[range] ?? anything;
  return [
    convertMeasurement(code, lowest, firstUnit, unit),
    convertMeasurement(code, highest, firstUnit, unit),
  ];
}

/**
 * Where a woman who is pregnant or gives birth differs: a pressure that others bear harms her and the child, whose heart
 * beats faster than any other.
 */
export const pregnancyRanges = {
  systolic: { usual: [100, 139], safe: [90, 159] },
  diastolic: { usual: [60, 89], safe: [40, 109] },
  fetalHeartRate: { usual: [110, 160], safe: [100, 180] },
} as const satisfies Record<string, Omit<Ranges, 'underMonths'>>;
