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

export interface MeasurementType {
  name: readonly [french: string, english: string];
  /** Readings of one type are compared in the first one. */
  units: Readonly<Record<string, Unit>>;
  /** A score knows no halves. */
  isWhole?: true;
  /** One value stands for a whole day. */
  isDayTotal?: true;
  /** The diastolic pressure: in the same unit, below the first value, and missing when it can't be heard. */
  second?: { bounds: Span };
  /**
   * What people leave out when they write it as they say it, "13/8" for 130/80, or when the point is missing: by that
   * much the number is multiplied.
   */
  slip?: number;
}

/** In one unit, which is the usual case. */
const only = (unit: string, lowest: number, highest: number, decimals = 0) => ({
  [unit]: { bounds: [lowest, highest] as const, decimals },
});

/** What a vital sign is, for whoever enters, lists, draws or reports one. `limits.ts` says which values are dangerous. */
export const measurementTypes = {
  BLOOD_PRESSURE: {
    name: ['Tension artérielle', 'Blood pressure'],
    units: only('mmHg', 30, 300),
    // From 10 to 14 it is the other way of writing: "19/11".
    second: { bounds: [15, 200] },
    slip: 10,
  },
  HEART_RATE: {
    name: ['Pouls', 'Pulse'],
    units: only('bpm', 20, 300),
  },
  BODY_TEMPERATURE: {
    name: ['Température', 'Temperature'],
    units: only('°C', 25, 45, 1),
    slip: 0.1,
  },
  SPO2: {
    name: ['Saturation en oxygène', 'Oxygen saturation'],
    units: only('%', 30, 100),
  },
  BLOOD_GLUCOSE: {
    name: ['Glycémie', 'Blood glucose'],
    units: {
      // No meter shows more, so that a 40 which was read in milligrams isn't taken for the opposite.
      'mmol/L': { bounds: [0.5, 33.3], decimals: 1 },
      'mg/dL': { bounds: [10, 900], decimals: 0, perFirst: 18.016 },
    },
  },
  BODY_WEIGHT: { name: ['Poids', 'Weight'], units: only('kg', 0.25, 400, 1), slip: 0.001 },
  HEIGHT: { name: ['Taille', 'Height'], units: only('cm', 20, 260, 1), slip: 100 },
  RESPIRATORY_RATE: {
    name: ['Fréquence respiratoire', 'Breathing rate'],
    units: only('/min', 3, 150),
  },
  WAIST_CIRCUMFERENCE: {
    name: ['Périmètre abdominal', 'Waist circumference'],
    units: only('cm', 20, 250, 1),
  },
  HEAD_CIRCUMFERENCE: {
    name: ['Périmètre crânien', 'Head circumference'],
    units: only('cm', 15, 70, 1),
  },
  MID_UPPER_ARM_CIRCUMFERENCE: {
    name: ['Périmètre brachial', 'Mid-upper arm circumference'],
    units: only('cm', 5, 60, 1),
  },
  PEAK_EXPIRATORY_FLOW: {
    name: ['Débit expiratoire de pointe', 'Peak expiratory flow'],
    units: only('L/min', 30, 900),
  },
  PAIN_SCORE: {
    name: ['Douleur (0 à 10)', 'Pain (0 to 10)'],
    units: only('/10', 0, 10),
    isWhole: true,
  },
  URINE_OUTPUT: {
    name: ['Diurèse (24 h)', 'Urine output (24 h)'],
    units: only('mL/24h', 0, 15_000),
  },
  INTRAOCULAR_PRESSURE: {
    name: ['Tension oculaire', 'Eye pressure'],
    units: only('mmHg', 2, 80),
  },
  GLASGOW_SCORE: {
    name: ['Score de Glasgow', 'Glasgow score'],
    units: only('/15', 3, 15),
    isWhole: true,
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

/** What somebody may have meant who has written a number that can't be one; null where nobody can tell. */
export function meantBy(code: string, value: number, unit: string, isSecond = false): number | null {
  const { slip } = measurementType(code) ?? {};
  if (slip === undefined || canBe(code, value, unit, isSecond)) return null;
  const meant = Number((value * slip).toFixed(3));
  return canBe(code, meant, unit, isSecond) ? meant : null;
}

/** The same value in another unit of its type. */
export function convertMeasurement(code: string, value: number, from: string, to: string): number {
  const { [from]: given, [to]: wanted } = measurementType(code)?.units ?? {};
  if (from === to || !given || !wanted) return value;
  const { perFirst = 1, decimals } = wanted;
  return Number(((value / (given.perFirst ?? 1)) * perFirst).toFixed(decimals));
}
