import type { PregnancyGap, PregnancySummary } from '../../contract/maternity/pregnancies';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { dangersOf } from './danger_signs';
import type { Pregnancy, PrenatalVisit } from './tables';
import { dueDateOf, termOf } from './term';

const newestFirst = <Row>(rows: readonly Row[], at: (row: Row) => string): Row[] =>
  [...rows].sort((one, other) => at(other).localeCompare(at(one)));

function gapsOf({ tables, clock }: World, pregnancy: Pregnancy): PregnancyGap[] {
  const { id, patientId, status, lmpDate, gravida, para } = pregnancy;
  if (status === 'ENDED') return [];
  const today = clock.today({}, hoursAheadFor(tables, patientId));
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const visits: Pick<PrenatalVisit, 'visitAt' | 'nextVisitOn'>[] =
    status === 'ONGOING' ? tables.prenatalVisits.where(isOf) : tables.postnatalVisits.where(isOf);
  const [latest] = newestFirst(visits, ({ visitAt }) => visitAt);
  const isDelivered = status === 'DELIVERED';
  const gaps: Record<PregnancyGap, boolean> = {
    // After the birth nobody reckons with them any more.
    LMP_DATE: !isDelivered && lmpDate === null,
    EDD: !isDelivered && dueDateOf(pregnancy) === null,
    GRAVIDA: gravida === null || para === null,
    NO_PRENATAL_VISIT: !isDelivered && !latest,
    NO_POSTNATAL_VISIT: isDelivered && !latest,
    NEXT_VISIT_PASSED: (latest?.nextVisitOn ?? today) < today,
  };
  return (Object.keys(gaps) as PregnancyGap[]).filter((code) => gaps[code]);
}

function summaryOf(world: World, pregnancy: Pregnancy): PregnancySummary {
  const { tables } = world;
  const { id } = pregnancy;
  const isOf = ({ pregnancyId }: { pregnancyId: string }) => pregnancyId === id;
  const nameOf = (userId: string) => tables.profiles.get(userId)?.fullName ?? null;
  const delivery = tables.deliveries.get(id);
  return {
    id,
    status: pregnancy.status,
    gestational_days: pregnancy.status === 'ENDED' ? null : termOf(world, pregnancy),
    lmp_date: pregnancy.lmpDate,
    edd: dueDateOf(pregnancy),
    edd_method: pregnancy.dueDateMethod,
    gravida: pregnancy.gravida,
    para: pregnancy.para,
    risk_factors: pregnancy.riskFactors,
    obstetric_history: pregnancy.obstetricHistory,
    alerts: dangersOf(world, pregnancy).map((why) => ({ why })),
    missing: gapsOf(world, pregnancy),
    visits: newestFirst(tables.prenatalVisits.where(isOf), ({ visitAt }) => visitAt).map((visit) => ({
      visit_at: visit.visitAt,
      author: nameOf(visit.authorUserId),
      bp_systolic: visit.systolic,
      bp_diastolic: visit.diastolic,
      weight_kg: visit.weightKg,
      fundal_height_cm: visit.fundalHeightCm,
      fetal_heart_rate: visit.fetalHeartRate,
      observations: visit.observations,
      next_visit_on: visit.nextVisitOn,
    })),
    labour: newestFirst(tables.labourObservations.where(isOf), ({ observedAt }) => observedAt).map(
      ({ observedAt, kind, values, note }) => ({ observed_at: observedAt, kind, obs_values: values, note }),
    ),
    delivery: delivery
      ? {
          delivered_at: delivery.deliveredAt,
          mode: delivery.mode,
          attendant: nameOf(delivery.attendantUserId),
          mother_outcome: delivery.motherOutcome,
        }
      : null,
    newborns: tables.newborns.where(isOf).map(({ id: patientId }) => {
      const { fullName, sex } = tables.patients.mustGet(patientId);
      const birth = tables.birthRecords.get(patientId);
      const [one = null, five = null] = birth?.apgar ?? [];
      return {
        patient_id: patientId,
        label: fullName,
        sex,
        birth_weight_g: birth?.weightG ?? null,
        apgar_1: one,
        apgar_5: five,
      };
    }),
    postnatal: newestFirst(tables.postnatalVisits.where(isOf), ({ visitAt }) => visitAt).map((visit) => ({
      visit_at: visit.visitAt,
      mother_observations: visit.motherObservations,
      newborn_observations: visit.newbornObservations,
      danger_signs_explained: visit.dangerSignsExplained,
    })),
  };
}

/** All pregnancies of a patient, the newest first. */
export const pregnanciesOf = (world: World, patientId: string): PregnancySummary[] =>
  newestFirst(
    world.tables.pregnancies.where((pregnancy) => pregnancy.patientId === patientId),
    ({ openedAt }) => openedAt,
  ).map((pregnancy) => summaryOf(world, pregnancy));
