import { fetalHeartRate, type Limits, limitsByAge, limitsIn } from '../../contract/measurements/limits';
import { measurementType, type Span } from '../../contract/measurements/measurement_types';
import type { World } from '../engine/world';
import { openAlertsOf, readingOf } from '../measurements/alerts';
import { numbersText } from '../measurements/ranges';
import type { Tables } from '../tables';
import { raiseClinicalAlert } from '../workspace/alerts';
import type { Pregnancy } from './tables';

type Sign = 'pressure' | 'pulse' | 'temperature' | 'fetalHeart';

/** One look at a sign; of a pressure the diastolic one may be missing. */
interface Look {
  sign: Sign;
  at: string;
  numbers: number[];
}

type Calm = Pick<Limits, 'calm' | 'safe'>;

const { BLOOD_PRESSURE: pressure = [], BODY_TEMPERATURE: temperature = [] } = limitsIn.pregnancy;
const pulse = limitsByAge.HEART_RATE?.[0].at(-1);

const signs: Record<
  Sign,
  { high: string; low: string; unit: string; limits: readonly (Calm | undefined)[] }
> = {
  pressure: {
    high: 'Tension trop haute',
    low: 'Tension trop basse',
    unit: 'mmHg',
    limits: pressure,
  },
  pulse: {
    high: 'Pouls trop rapide',
    low: 'Pouls trop lent',
    unit: 'bpm',
    limits: pulse ? [{ safe: pulse.safe }] : [],
  },
  temperature: {
    high: 'Fièvre',
    low: 'Température trop basse',
    unit: '°C',
    limits: temperature,
  },
  fetalHeart: {
    high: 'Cœur du fœtus trop rapide',
    low: 'Cœur du fœtus trop lent',
    unit: 'bpm',
    limits: [fetalHeartRate],
  },
};

const offBy = (value: number, [lowest, highest]: Span = [0, Number.POSITIVE_INFINITY]): number =>
  value < lowest ? value - lowest : Math.max(0, value - highest);

/** How far each number is off its range: 0 within it, negative below. */
const offByOf = ({ sign, numbers }: Look, range: 'calm' | 'safe'): number[] =>
  numbers.map((value, index) =>
    offBy(value, signs[sign].limits[index]?.[range] ?? signs[sign].limits[index]?.safe),
  );

/** 0 for what endangers nobody, 2 for what can't wait. */
function gradeOf(look: Look): number {
  if (offByOf(look, 'safe').some(Boolean)) return 2;
  return offByOf(look, 'calm').some(Boolean) ? 1 : 0;
}

function sentenceOf(look: Look): string {
  const { high, low, unit } = signs[look.sign];
  const words = offByOf(look, 'calm').some((by) => by > 0) ? high : low;
  return `${words} : ${look.numbers.join('/').replaceAll('.', ',')}\u00a0${unit}`;
}

const look = (sign: Sign, at: string, ...numbers: (number | null | undefined)[]): Look[] =>
  typeof numbers[0] === 'number' ? [{ sign, at, numbers: numbers.filter((value) => value != null) }] : [];

/** Everything that was measured of mother and unborn child, the oldest first. */
function looksOf(tables: Tables, { id, status }: Pregnancy): Look[] {
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const ofMother = (
    at: string,
    values: Partial<Record<'bp_systolic' | 'bp_diastolic' | 'heart_rate' | 'temperature', number>>,
  ) => [
    ...look('pressure', at, values.bp_systolic, values.bp_diastolic),
    ...look('pulse', at, values.heart_rate),
    ...look('temperature', at, values.temperature),
  ];
  const all = [
    ...tables.prenatalVisits
      .where(isOf)
      .flatMap(({ visitAt, systolic, diastolic, fetalHeartRate }) => [
        ...look('pressure', visitAt, systolic, diastolic),
        ...look('fetalHeart', visitAt, fetalHeartRate),
      ]),
    ...tables.labourObservations
      .where(isOf)
      .flatMap(({ observedAt, values }) => [
        ...ofMother(observedAt, values),
        ...look('fetalHeart', observedAt, values.fetal_heart_rate),
      ]),
    ...tables.postnatalVisits
      .where(isOf)
      .flatMap(({ visitAt, motherValues }) => ofMother(visitAt, motherValues)),
  ];
  return all
    .filter(({ sign }) => sign !== 'fetalHeart' || status === 'ONGOING')
    .sort((one, other) => one.at.localeCompare(other.at));
}

const latestOf = (looks: Look[], sign: string) => looks.findLast((each) => each.sign === sign);

/** What endangers mother or child by the latest look at each sign, the gravest first. */
export function dangersOf(tables: Tables, pregnancy: Pregnancy): string[] {
  const looks = looksOf(tables, pregnancy);
  const ofChildren = tables.newborns
    .where(({ pregnancyId }) => pregnancyId === pregnancy.id)
    .flatMap(({ id }) =>
      openAlertsOf(tables, id).map((alert) => {
        const reading = readingOf(tables, alert);
        const name = measurementType(reading.type)?.name[0].toLowerCase() ?? reading.type;
        const value = `${numbersText(reading).replaceAll('.', ',')}\u00a0${reading.unit}`;
        return `${tables.patients.get(id)?.fullName} : ${name} ${value}`;
      }),
    );
  const ofMother = Object.keys(signs)
    .flatMap((sign) => latestOf(looks, sign) ?? [])
    .filter((each) => gradeOf(each) > 0)
    .sort((one, other) => gradeOf(other) - gradeOf(one));
  return [...ofMother.map(sentenceOf), ...ofChildren];
}

/** Does something that may add looks, and tells the team of each danger that is new, or graver than before. */
export function raisingDangers(
  world: World,
  pregnancy: Pregnancy,
  writtenBy: string,
  add: () => unknown,
): void {
  const before = looksOf(world.tables, pregnancy);
  add();
  const now = looksOf(world.tables, pregnancy);
  for (const sign of Object.keys(signs)) {
    const latest = latestOf(now, sign);
    const known = latestOf(before, sign);
    const grade = latest ? gradeOf(latest) : 0;
    if (!latest || grade <= (known ? gradeOf(known) : 0)) continue;
    const severity = grade === 2 ? 'URGENT' : 'WARNING';
    raiseClinicalAlert(
      world,
      { patientId: pregnancy.patientId, severity, why: sentenceOf(latest) },
      writtenBy,
    );
  }
}
