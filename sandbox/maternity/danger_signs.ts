import { afterBirth, fetalHeartRate } from '../../contract/measurements/limits';
import { isWithin } from '../../contract/measurements/measurement_types';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { sentenceOf } from '../measurements/alert_sentence';
import { openAlertsOf } from '../measurements/alerts';
import type { Tables } from '../tables';
import { raiseClinicalAlert } from '../workspace/alerts';
import type { Pregnancy } from './tables';
import { termOn } from './term';

/** A child who isn't born has no record, so that what is seen of her is judged here. */
interface Look {
  at: string;
  /** 0 for what endangers nobody, 2 for what can't wait. */
  grade: 0 | 1 | 2;
  why: string;
}

const { safe, calm = safe } = fetalHeartRate;
const heart = 'Cœur du fœtus';
const noMovements = 'Aucun mouvement du fœtus perçu';
/** In days; before then many women feel nothing yet. */
const movementsFeltFrom = 24 * 7;

const heartLook = (at: string, rate: number): Look => ({
  at,
  grade: isWithin(rate, calm) ? 0 : isWithin(rate, safe) ? 1 : 2,
  why: `${heart} trop ${rate > calm[1] ? 'rapide' : 'lent'} : ${rate}\u00a0bpm`,
});

/** What was seen of each sign, the oldest first; after the birth the child has a record of her own. */
function looksOf({ tables, clock }: World, pregnancy: Pregnancy): { sign: string; looks: Look[] }[] {
  const { id, patientId, status } = pregnancy;
  if (status !== 'ONGOING') return [];
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const visits = tables.prenatalVisits.where(isOf);
  const heartRates = [
    ...visits.map(({ visitAt, fetalHeartRate }) => ({ at: visitAt, rate: fetalHeartRate })),
    ...tables.labourObservations
      .where(isOf)
      .map(({ observedAt, values }) => ({ at: observedAt, rate: values.fetal_heart_rate })),
  ].flatMap(({ at, rate }) => (typeof rate === 'number' ? heartLook(at, rate) : []));
  const movements = visits.flatMap(({ visitAt: at, fetalMovements }): Look[] => {
    const term = termOn(pregnancy, clock.dayOf(at, hoursAheadFor(tables, patientId)));
    if (fetalMovements === null || term === null || term < movementsFeltFrom) return [];
    return [{ at, grade: fetalMovements ? 0 : 2, why: noMovements }];
  });
  return [
    { sign: noMovements, looks: movements },
    { sign: heart, looks: heartRates.sort((one, other) => one.at.localeCompare(other.at)) },
  ];
}

/** A danger stays until somebody has seen its alert and a later look was calm. */
function dangerIn(
  { clinicalAlerts }: Tables,
  { patientId }: Pregnancy,
  { sign, looks }: ReturnType<typeof looksOf>[number],
): Look | undefined {
  const latest = looks.at(-1);
  if (latest && latest.grade > 0) return latest;
  const isUnseen = clinicalAlerts.find(
    (alert) =>
      alert.patientId === patientId && alert.acknowledgedByUserId === null && alert.why.startsWith(sign),
  );
  return isUnseen && looks.findLast(({ grade }) => grade > 0);
}

/** Nobody has to hurry any more to what was seen of a child before the birth: whoever was there has taken note of it. */
export function endDangersOfUnborn({ tables }: World, patientId: string, userId: string): void {
  const alerts = tables.clinicalAlerts.where(
    (alert) =>
      alert.patientId === patientId &&
      alert.acknowledgedByUserId === null &&
      [heart, noMovements].some((sign) => alert.why.startsWith(sign)),
  );
  for (const { id } of alerts) tables.clinicalAlerts.update(id, { acknowledgedByUserId: userId });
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
  const ofUnborn = looksOf(world, pregnancy).flatMap((seen) => dangerIn(tables, pregnancy, seen)?.why ?? []);
  const ofChildren = tables.newborns
    .where(({ pregnancyId }) => pregnancyId === pregnancy.id)
    .flatMap(({ id }) =>
      openAlertsOf(tables, id).map(
        (alert) => `${tables.patients.get(id)?.fullName} : ${sentenceOf(tables, alert)}`,
      ),
    );
  return [...ofUnborn, ...ofMother, ...ofChildren];
}

/** Writes down a look at the unborn child, and tells the team of a danger that is new, or graver than before. */
export function raisingDangers(
  world: World,
  pregnancy: Pregnancy,
  writtenBy: string,
  add: () => unknown,
): void {
  const latestOf = () =>
    new Map(looksOf(world, pregnancy).map(({ sign, looks }) => [sign, looks.at(-1)] as const));
  const known = latestOf();
  add();
  for (const [sign, latest] of latestOf()) {
    if (!latest || latest.grade <= (known.get(sign)?.grade ?? 0)) continue;
    const severity = latest.grade === 2 ? 'URGENT' : 'WARNING';
    const raised = { patientId: pregnancy.patientId, severity, why: latest.why } as const;
    raiseClinicalAlert(world, raised, writtenBy);
  }
}
