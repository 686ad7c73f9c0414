import {
  convertMeasurement,
  pregnancyRanges,
  type Span,
  spanAt,
} from '../../contract/measurements/measurement_types';
import type { Tables } from '../tables';
import type { Measurement } from './tables';

type Range = 'usual' | 'safe';

/** Both numbers of a pressure, or the one there is. */
const numbersOf = ({ value, secondaryValue }: Measurement): number[] =>
  secondaryValue === null ? [value] : [value, secondaryValue];

/** Until six weeks after the birth a high pressure harms her as it does before. */
const afterBirth = 42 * 86_400_000;

const isOfPregnancy = (
  { pregnancies, deliveries }: Tables,
  { patientId, measuredAt }: Measurement,
): boolean =>
  pregnancies
    .where((pregnancy) => pregnancy.patientId === patientId)
    .some(({ id }) => {
      const delivery = deliveries.get(id);
      return !delivery || Date.parse(measuredAt) < Date.parse(delivery.deliveredAt) + afterBirth;
    });

/** Where each number of a reading may lie at the patient's age, in the unit of the reading. */
function spansOf(tables: Tables, reading: Measurement, range: Range): Span[] {
  if (reading.type === 'BLOOD_PRESSURE' && isOfPregnancy(tables, reading)) {
    const { systolic, diastolic } = pregnancyRanges;
    return numbersOf(reading).map((_, index) => (index === 0 ? systolic : diastolic)[range]);
  }
  const { dateOfBirth: bornOn } = tables.patients.mustGet(reading.patientId);
  return numbersOf(reading).map((_, index) => spanAt({ ...reading, bornOn }, range, index === 1));
}

/** How far each number lies outside; negative when it is too low. */
function excessOf(tables: Tables, reading: Measurement, range: Range): number[] {
  const spans = spansOf(tables, reading, range);
  return numbersOf(reading).map((value, index) => {
    const [lowest, highest] = spans[index] ?? [value, value];
    return value < lowest ? value - lowest : Math.max(value - highest, 0);
  });
}

export const isWithinRange = (tables: Tables, reading: Measurement, range: Range): boolean =>
  excessOf(tables, reading, range).every((excess) => excess === 0);

/** Whether a reading is further off than an earlier one, or off to the other side. */
export function isWorse(tables: Tables, reading: Measurement, before: Measurement, range: Range): boolean {
  const earlier = excessOf(
    tables,
    {
      ...before,
      value: convertMeasurement(before.type, before.value, before.unit, reading.unit),
      unit: reading.unit,
    },
    range,
  );
  return excessOf(tables, reading, range).some((excess, index) => {
    const known = earlier[index] ?? 0;
    return excess > 0 ? excess > known : excess < known && excess < 0;
  });
}

/** "184/112", as the reading is written. */
export const numbersText = (reading: Measurement): string => numbersOf(reading).join('/');

/** The ends of a range in the same form; null where it has none. */
export function endsOf(tables: Tables, reading: Measurement, range: Range) {
  const spans = spansOf(tables, reading, range);
  const text = (ends: number[]) => (ends.every(Number.isFinite) ? ends.join('/') : null);
  return { low: text(spans.map(([lowest]) => lowest)), high: text(spans.map(([, highest]) => highest)) };
}
