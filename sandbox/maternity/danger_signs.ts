import { afterBirth, fetalHeartRate } from '../../contract/measurements/limits';
import { isWithin } from '../../contract/measurements/measurement_types';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { sentenceOf } from '../measurements/alert_sentence';
import { openAlertsOf } from '../measurements/alerts';
import type { Tables } from '../tables';
import { raiseClinicalAlert } from '../workspace/alerts';
import { seenAt } from './seen_at';
import type { Pregnancy } from './tables';
import { termOn } from './term';

/** A child who isn't born has no record, so that what is seen of her is judged here. */
interface Look {
  /** Of the visit or observation. */
  id: string;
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

/** How midwives write that there is more than one child. */
const severalChildren = /g[ée]mell|jum(?:eau|elle)|tripl[ée]|grossesse multiple|multiple pregnancy|twin/i;

/** Nobody can tell then whose heart was heard. */
function hasSeveral({ prenatalVisits }: Tables, { id, riskFactors }: Pregnancy): boolean {
  const visits = prenatalVisits.where(({ pregnancyId }) => pregnancyId === id);
  return [...riskFactors, ...visits.map(({ observations }) => observations ?? '')].some((text) =>
    severalChildren.test(text),
  );
}

const heartLook = (id: string, at: string, rate: number): Look => ({
  id,
  at,
  grade: isWithin(rate, calm) ? 0 : isWithin(rate, safe) ? 1 : 2,
  why: `${heart} trop ${rate > calm[1] ? 'rapide' : 'lent'} : ${rate}\u00a0bpm`,
});

const inOrder = (looks: Look[]) => looks.sort((one, other) => one.at.localeCompare(other.at));

/** What was seen of each sign, the oldest first; after the birth the child has a record of her own. */
function looksOf(world: World, pregnancy: Pregnancy): { sign: string; looks: Look[] }[] {
  const { tables, clock } = world;
  const { id, patientId, status } = pregnancy;
  if (status !== 'ONGOING') return [];
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const visits = tables.prenatalVisits
    .where(isOf)
    .map((visit) => ({ ...visit, at: seenAt(world, patientId, visit.observations, visit.visitAt) }));
  const labour = tables.labourObservations.where(isOf).map((observation) => ({
    id: observation.id,
    at: seenAt(world, patientId, observation.note, observation.observedAt),
    fetalHeartRate: observation.values.fetal_heart_rate,
  }));
  const heartRates = [...visits, ...labour].flatMap(({ id: lookId, at, fetalHeartRate: rate }) =>
    typeof rate === 'number' ? heartLook(lookId, at, rate) : [],
  );
  const movements = visits.flatMap(({ id: lookId, at, fetalMovements }): Look[] => {
    const term = termOn(pregnancy, clock.dayOf(at, hoursAheadFor(tables, patientId)));
    if (fetalMovements === null || term === null || term < movementsFeltFrom) return [];
    return [{ id: lookId, at, grade: fetalMovements ? 0 : 2, why: noMovements }];
  });
  return [
    { sign: noMovements, looks: inOrder(movements) },
    { sign: heart, looks: inOrder(heartRates) },
  ];
}

/**
 * A danger stays until somebody has seen its alert and a later look was calm. Of several children that may have been the
 * other one, so that only whoever has seen the alert ends it.
 */
function dangersIn(
  tables: Tables,
  pregnancy: Pregnancy,
  { sign, looks }: ReturnType<typeof looksOf>[number],
): string[] {
  const unseen = tables.clinicalAlerts.where(
    (alert) =>
      alert.patientId === pregnancy.patientId &&
      alert.acknowledgedByUserId === null &&
      alert.why.startsWith(sign),
  );
  if (hasSeveral(tables, pregnancy)) return [...new Set(unseen.map(({ why }) => why))];
  const isCalm = (looks.at(-1)?.grade ?? 0) === 0;
  if (isCalm && unseen.length === 0) return [];
  return looks
    .filter(({ grade }) => grade > 0)
    .map(({ why }) => why)
    .slice(-1);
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
  const ofUnborn = looksOf(world, pregnancy).flatMap((seen) => dangersIn(tables, pregnancy, seen));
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
  const earlier = looksOf(world, pregnancy).map(({ looks }) => looks);
  add();
  for (const [index, { looks }] of looksOf(world, pregnancy).entries()) {
    const before = earlier[index] ?? [];
    const added = looks.find(({ id }) => !before.some((look) => look.id === id));
    if (!added) continue;
    // One that comes late may have passed since: her team learns of it all the same.
    const known = hasSeveral(world.tables, pregnancy) ? 0 : (before.at(-1)?.grade ?? 0);
    if (added.grade <= known) continue;
    const severity = added.grade === 2 ? 'URGENT' : 'WARNING';
    raiseClinicalAlert(world, { patientId: pregnancy.patientId, severity, why: added.why }, writtenBy);
  }
}
