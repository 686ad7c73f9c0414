import type { MeasurementTypeCode, Span } from './measurement_types';

/** What to expect of a number, in the first unit of its type. */
export interface Limits {
  /** Where most healthy people are. */
  usual: Span;
  /** Outside of it somebody who knows medicine sees the patient on the same day, without another reading. */
  calm?: Span;
  /** Outside of it a patient needs somebody now, whatever else is known of her. */
  safe: Span;
}

/** Of a patient younger than that. */
export interface LimitsAtAge extends Limits {
  underMonths: number;
}

const noEnd = Number.POSITIVE_INFINITY;
export const anything: Span = [0, noEnd];

const months = { newborn: 1, youngInfant: 2, infant: 12, small: 60, child: 144, grown: noEnd };

const until = (age: keyof typeof months, usual: Span, safe: Span): LimitsAtAge => ({
  underMonths: months[age],
  usual,
  safe,
});

/** Of a type's number by age, the youngest first; of a pressure the diastolic one stands second. */
type ByAge = readonly [first: readonly LimitsAtAge[], second?: readonly LimitsAtAge[]];

/**
 * Every limit of the application stands in this file: for the phone, which warns without a network, and for the backend,
 * which tells the care team. They are cautious guesses, to be checked and changed here by whoever knows medicine. The
 * safe ranges end where the danger signs of the World Health Organization begin, and for grown-ups where a hospital's
 * early warning score sends for a doctor at once.
 */
export const limitsByAge: { readonly [Type in MeasurementTypeCode]?: ByAge } = {
  BLOOD_PRESSURE: [
    [
      until('newborn', [60, 90], [60, 110]),
      until('infant', [70, 105], [70, 120]),
      until('small', [80, 110], [75, 130]),
      until('child', [90, 120], [80, 140]),
      until('grown', [100, 139], [90, 179]),
    ],
    [
      until('newborn', [30, 60], [20, 75]),
      until('infant', [35, 70], [25, 85]),
      until('small', [40, 70], [30, 90]),
      until('child', [50, 80], [35, 95]),
      until('grown', [60, 89], [40, 109]),
    ],
  ],
  HEART_RATE: [
    [
      until('newborn', [100, 165], [90, 190]),
      until('infant', [100, 160], [80, 190]),
      until('small', [80, 140], [65, 170]),
      until('child', [70, 120], [55, 145]),
      until('grown', [50, 100], [40, 130]),
    ],
  ],
  BODY_TEMPERATURE: [
    [
      until('youngInfant', [36.5, 37.5], [35.5, 37.9]),
      until('small', [36, 37.9], [35.5, 39.4]),
      until('grown', [36, 37.9], [35, 39.9]),
    ],
  ],
  SPO2: [[until('grown', [94, noEnd], [90, noEnd])]],
  BLOOD_GLUCOSE: [[until('newborn', [2.6, 7], [2.6, 10]), until('grown', [4, 10], [3, 16.6])]],
  RESPIRATORY_RATE: [
    [
      until('youngInfant', [30, 59], [20, 59]),
      until('infant', [25, 49], [20, 69]),
      until('small', [20, 39], [15, 59]),
      until('child', [15, 29], [10, 39]),
      until('grown', [12, 20], [9, 29]),
    ],
  ],
  MID_UPPER_ARM_CIRCUMFERENCE: [
    [
      // Tells from half a year on who is starving.
      { underMonths: 6, usual: anything, safe: anything },
      until('small', [12.5, noEnd], [11.5, noEnd]),
    ],
  ],
  PAIN_SCORE: [[until('grown', [0, 3], anything)]],
  URINE_OUTPUT: [[until('child', anything, anything), until('grown', [800, 2500], [400, 6000])]],
  INTRAOCULAR_PRESSURE: [[until('grown', [10, 21], [5, 30])]],
  GLASGOW_SCORE: [[until('grown', [15, noEnd], [13, noEnd])]],
};

/**
 * What makes a value dangerous that others bear: being pregnant, giving birth or having done so; and a treatment against
 * cancer that weakens the defences.
 */
export type Situation = 'pregnancy' | 'cancerTreatment';

type InSituation = readonly [first: Limits, second?: Limits];

/** Where these are narrower than those by age, they hold. */
export const limitsIn: Record<Situation, { readonly [Type in MeasurementTypeCode]?: InSituation }> = {
  pregnancy: {
    // A low value that she bears is none to worry about, a high one is.
    BLOOD_PRESSURE: [
      { usual: [100, 139], calm: [90, 139], safe: [90, 159] },
      { usual: [60, 89], calm: [40, 89], safe: [40, 109] },
    ],
    BODY_TEMPERATURE: [{ usual: [36, 37.9], calm: [35, 37.9], safe: [35, 39.9] }],
  },
  cancerTreatment: {
    BODY_TEMPERATURE: [{ usual: [36, 37.9], safe: [35, 37.9] }],
  },
};

/** The heart of a child who isn't born beats faster than any other. */
export const fetalHeartRate: Limits = { usual: [110, 160], calm: [110, 160], safe: [100, 180] };

/** What is seen on the same day when a second reading is too high as well, of a patient younger than that. */
export const secondReadingTooHigh: { readonly [Type in MeasurementTypeCode]?: { underMonths: number } } = {
  RESPIRATORY_RATE: { underMonths: months.child },
  BODY_TEMPERATURE: { underMonths: months.small },
};

/** A second reading within a few minutes says nothing new of these. */
export const notReadTwice: readonly MeasurementTypeCode[] = ['PAIN_SCORE', 'URINE_OUTPUT'];

/** In days: so long after a birth a high pressure or a fever harms her as before it. */
export const afterBirth = 42;

/** The treatments that weaken the defences, from the first session until so many days after the last. */
export const weakeningTreatments = ['CHEMOTHERAPY', 'IMMUNOTHERAPY', 'TARGETED_THERAPY'];
export const afterTreatment = 42;

/** In days: a dangerous value that arrives later than that calls nobody. */
export const oldestAlarm = 7;

/** In days: for so long a danger that a professional has seen may go on without calling anybody again. */
export const longestSeen = 1;

/**
 * Between which values nearly all children lie who are younger than so many months, the sick ones as well: six standard
 * deviations from the growth reference. Whoever types another one is asked whether it is right.
 */
export const growthReference: {
  readonly [Type in MeasurementTypeCode]?: readonly [underMonths: number, ...Span][];
} = {
  BODY_WEIGHT: [
    [6, 0.4, 13],
    [12, 3, 17],
    [24, 4, 22],
    [36, 5, 27],
    [60, 6, 39],
  ],
  HEIGHT: [
    [6, 25, 81],
    [12, 52, 90],
    [24, 58, 107],
    [36, 67, 119],
    [60, 72, 138],
  ],
  HEAD_CIRCUMFERENCE: [
    [6, 20, 50],
    [12, 35, 53],
    [24, 38, 56],
    [60, 40, 59],
  ],
};
