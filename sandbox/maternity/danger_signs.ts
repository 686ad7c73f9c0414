import { afterBirth, fetalHeartRate } from '../../contract/measurements/limits';
import { isWithin } from '../../contract/measurements/measurement_types';
import type { World } from '../engine/world';
import { sentenceOf } from '../measurements/alert_sentence';
import { openAlertsOf } from '../measurements/alerts';
import type { Tables } from '../tables';
import { raiseClinicalAlert } from '../workspace/alerts';
import type { Pregnancy } from './tables';

/** The heart of a child who isn't born belongs to no record, so that it is judged here. */
interface HeartRate {
  at: string;
  value: number;
}

const { safe, calm = safe } = fetalHeartRate;
const heart = 'Cœur du fœtus';

/** 0 for what endangers nobody, 2 for what can't wait. */
function gradeOf(rate: HeartRate | undefined): number {
  if (!rate || isWithin(rate.value, calm)) return 0;
  return isWithin(rate.value, safe) ? 1 : 2;
}

const heartSentence = ({ value }: HeartRate): string =>
  `${heart} trop ${value > calm[1] ? 'rapide' : 'lent'} : ${value}\u00a0bpm`;

/** The oldest first; after the birth the child has a record of her own. */
function heartRatesOf(tables: Tables, { id, status }: Pregnancy): HeartRate[] {
  if (status !== 'ONGOING') return [];
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const all = [
    ...tables.prenatalVisits
      .where(isOf)
      .map(({ visitAt, fetalHeartRate }) => ({ at: visitAt, value: fetalHeartRate })),
    ...tables.labourObservations
      .where(isOf)
      .map(({ observedAt, values }) => ({ at: observedAt, value: values.fetal_heart_rate })),
  ];
  return all
    .flatMap(({ at, value }) => (typeof value === 'number' ? { at, value } : []))
    .sort((one, other) => one.at.localeCompare(other.at));
}

/** A danger stays until somebody has seen its alert and a later look was calm. */
function dangerousHeartRate({ clinicalAlerts }: Tables, { patientId }: Pregnancy, rates: HeartRate[]) {
  const isUnseen = clinicalAlerts.find(
    (alert) =>
      alert.patientId === patientId && alert.acknowledgedByUserId === null && alert.why.startsWith(heart),
  );
  const latest = rates.at(-1);
  if (gradeOf(latest) > 0) return latest;
  return isUnseen && rates.findLast((rate) => gradeOf(rate) > 0);
}

/** Whether what is measured of the mother now still belongs to that pregnancy. */
function concernsHer({ tables, clock }: World, { id, status }: Pregnancy): boolean {
  const deliveredAt = tables.deliveries.get(id)?.deliveredAt;
  return deliveredAt ? deliveredAt >= clock.now({ days: -afterBirth }) : status === 'ONGOING';
}

/** What endangers mother or child, at home as well as during a visit, the gravest first. */
export function dangersOf(world: World, pregnancy: Pregnancy): string[] {
  const { tables } = world;
  const ofMother = concernsHer(world, pregnancy)
    ? openAlertsOf(tables, pregnancy.patientId).map((alert) => sentenceOf(tables, alert))
    : [];
  const rate = dangerousHeartRate(tables, pregnancy, heartRatesOf(tables, pregnancy));
  const ofChildren = tables.newborns
    .where(({ pregnancyId }) => pregnancyId === pregnancy.id)
    .flatMap(({ id }) =>
      openAlertsOf(tables, id).map(
        (alert) => `${tables.patients.get(id)?.fullName} : ${sentenceOf(tables, alert)}`,
      ),
    );
  return [...(rate ? [heartSentence(rate)] : []), ...ofMother, ...ofChildren];
}

/** Writes down a look at the unborn child, and tells the team of a danger that is new, or graver than before. */
export function raisingDangers(
  world: World,
  pregnancy: Pregnancy,
  writtenBy: string,
  add: () => unknown,
): void {
  const { tables } = world;
  const known = gradeOf(heartRatesOf(tables, pregnancy).at(-1));
  add();
  const latest = heartRatesOf(tables, pregnancy).at(-1);
  if (!latest || gradeOf(latest) <= known) return;
  const severity = gradeOf(latest) === 2 ? 'URGENT' : 'WARNING';
  const raised = { patientId: pregnancy.patientId, severity, why: heartSentence(latest) } as const;
  raiseClinicalAlert(world, raised, writtenBy);
}
