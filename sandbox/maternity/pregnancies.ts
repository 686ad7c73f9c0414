import {
  type DeliveryMode,
  longestPregnancy,
  type PregnancyProcedures,
} from '../../contract/maternity/pregnancies';
import type { Caller } from '../engine/caller';
import { daysBetween } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { mustReadTogether } from '../permissions/record_access';
import { writeEvent } from '../record/clinical_events';
import type { Tables } from '../tables';
import { endDangersOfUnborn, raisingDangers } from './danger_signs';
import { dayOrNull, mustBePossible, numberOrNull, textOrNull } from './entries';
import { openNewbornRecords, recordValues } from './newborns';
import { pregnanciesOf } from './overview';
import type { Pregnancy } from './tables';
import { dayOfBirth, termOn } from './term';

/** Whoever reads her record learns of a birth without opening the one of her pregnancy. */
const birthLabels: Record<DeliveryMode, string> = {
  VAGINAL: 'Accouchement par voie basse',
  ASSISTED_VAGINAL: 'Accouchement par voie basse instrumentale',
  CAESAREAN: 'Accouchement par césarienne',
  OTHER: 'Accouchement',
};

const mostPregnancies = 30;
const mostNewborns = 10;

function countOrNull(text: string): number | null {
  const count = numberOrNull(text);
  if (count !== null && !(Number.isInteger(count) && count <= mostPregnancies)) {
    throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  }
  return count;
}

/** The pregnancy that somebody writes about. What was seen before a birth may arrive after it. */
function mustWriteAbout(id: string, caller: Caller, { pregnancies }: Tables): Readonly<Pregnancy> {
  const pregnancy = pregnancies.mustGet(id);
  caller.mustCareFor(pregnancy.patientId);
  return pregnancy;
}

/** No pregnancy begins before the birth that ended the one before. */
function daysSinceBirth(world: World, patientId: string, today: string): number {
  const { pregnancies, deliveries } = world.tables;
  const days = pregnancies
    .where((pregnancy) => pregnancy.patientId === patientId)
    .flatMap(({ id }) => deliveries.get(id) ?? [])
    .map(({ deliveredAt }) => daysBetween(dayOfBirth(world, patientId, deliveredAt), today));
  return Math.min(...days, longestPregnancy);
}

export const pregnancyProcedures: Implementation<PregnancyProcedures> = {
  pregnancy_overview({ p_patient: patientId }, caller, tables, world) {
    const hasAny = tables.pregnancies.find((pregnancy) => pregnancy.patientId === patientId) !== undefined;
    // A man whom somebody treats doesn't read that his pregnancies were looked at.
    if (hasAny || !caller.caresFor(patientId))
      mustReadTogether(world, caller, { patientId, action: 'PREGNANCY_READ' });
    return pregnanciesOf(world, patientId);
  },

  open_pregnancy({ p_patient: patientId, p }, caller, tables, world) {
    const { clock } = world;
    caller.mustCareFor(patientId);
    const isOpen = tables.pregnancies.find(
      (pregnancy) => pregnancy.patientId === patientId && pregnancy.status === 'ONGOING',
    );
    if (isOpen) throw new Refusal('ALREADY_EXISTS', 409);
    const pregnancy = tables.pregnancies.insert({
      patientId,
      status: 'ONGOING',
      lmpDate: dayOrNull(p.lmp_date),
      dueDate: p.edd_method === 'LMP' ? null : dayOrNull(p.edd),
      dueDateMethod: p.edd_method,
      gravida: countOrNull(p.gravida),
      para: countOrNull(p.para),
      riskFactors: p.risk_factors,
      obstetricHistory: textOrNull(p.obstetric_history),
      openedAt: clock.now(),
    });
    const today = clock.today({}, hoursAheadFor(tables, patientId));
    const terms = [pregnancy, { ...pregnancy, dueDate: null }].map((each) => termOn(each, today) ?? 0);
    const sinceBirth = daysSinceBirth(world, patientId, today);
    if (terms.some((term) => term < 0 || term > longestPregnancy || term > sinceBirth))
      throw new Refusal('MEASURED_AT_OUT_OF_RANGE');
    return null;
  },

  add_prenatal_visit({ p_pregnancy, p }, caller, tables, world) {
    const pregnancy = mustWriteAbout(p_pregnancy, caller, tables);
    const authorUserId = caller.mustBeSignedIn();
    const numbers = {
      weightKg: numberOrNull(p.weight_kg),
      systolic: numberOrNull(p.bp_systolic),
      diastolic: numberOrNull(p.bp_diastolic),
      fundalHeightCm: numberOrNull(p.fundal_height_cm),
      fetalHeartRate: numberOrNull(p.fetal_heart_rate),
    };
    mustBePossible({
      weight_kg: numbers.weightKg,
      bp_systolic: numbers.systolic,
      bp_diastolic: numbers.diastolic,
      fundal_height_cm: numbers.fundalHeightCm,
      fetal_heart_rate: numbers.fetalHeartRate,
    });
    raisingDangers(world, pregnancy, authorUserId, () =>
      tables.prenatalVisits.insert({
        ...numbers,
        pregnancyId: pregnancy.id,
        authorUserId,
        visitAt: world.clock.now(),
        fetalMovements: p.fetal_movements,
        edema: p.edema,
        urineProtein: textOrNull(p.urine_protein),
        complaints: textOrNull(p.complaints),
        observations: textOrNull(p.observations),
        examsRequested: textOrNull(p.exams_requested),
        treatments: textOrNull(p.treatments),
        nextVisitOn: dayOrNull(p.next_visit_on),
      }),
    );
    const { systolic: bp_systolic, diastolic: bp_diastolic } = numbers;
    const written = { recordedBy: authorUserId, note: p.observations };
    recordValues(world, pregnancy.patientId, { bp_systolic, bp_diastolic }, written);
    return null;
  },

  add_labour_observation({ p_pregnancy, p_kind: kind, p_note, p_values: values }, caller, tables, world) {
    const pregnancy = mustWriteAbout(p_pregnancy, caller, tables);
    mustBePossible(values);
    const authorUserId = caller.mustBeSignedIn();
    raisingDangers(world, pregnancy, authorUserId, () =>
      tables.labourObservations.insert({
        pregnancyId: pregnancy.id,
        authorUserId,
        observedAt: world.clock.now(),
        kind,
        values,
        note: textOrNull(p_note),
      }),
    );
    const { bp_systolic, bp_diastolic, heart_rate, temperature } = values;
    const ofMother = { bp_systolic, bp_diastolic, heart_rate, temperature };
    recordValues(world, pregnancy.patientId, ofMother, { recordedBy: authorUserId, note: p_note });
    return null;
  },

  record_delivery({ p_pregnancy, p }, caller, tables, world) {
    const pregnancy = mustWriteAbout(p_pregnancy, caller, tables);
    if (pregnancy.status !== 'ONGOING') throw new Refusal('ALREADY_EXISTS', 409);
    const attendantUserId = caller.mustBeSignedIn();
    const deliveredAt = new Date(p.delivered_at).toISOString();
    const earliest = pregnancy.lmpDate ?? world.clock.today({ years: -1 });
    // Phones are often some minutes ahead.
    if (deliveredAt > world.clock.now({ minutes: 10 }) || deliveredAt < earliest) {
      throw new Refusal('MEASURED_AT_OUT_OF_RANGE');
    }
    // A child who didn't live isn't among them.
    if (p.newborns.length > mostNewborns) throw new Refusal('FIELDS_MISSING');
    tables.deliveries.insert({
      id: pregnancy.id,
      deliveredAt,
      mode: p.mode,
      attendantUserId,
      motherOutcome: textOrNull(p.mother_outcome),
      notes: textOrNull(p.notes),
    });
    openNewbornRecords(world, pregnancy, p);
    writeEvent(world, {
      patientId: pregnancy.patientId,
      type: 'PROCEDURE',
      label: birthLabels[p.mode],
      occurredAt: deliveredAt,
      userId: attendantUserId,
    });
    tables.pregnancies.update(pregnancy.id, { status: 'DELIVERED' });
    endDangersOfUnborn(world, pregnancy.patientId, attendantUserId);
    return null;
  },

  add_postnatal_visit({ p_pregnancy, p }, caller, tables, world) {
    const pregnancy = mustWriteAbout(p_pregnancy, caller, tables);
    if (pregnancy.status !== 'DELIVERED') throw new Refusal('NOT_ALLOWED', 409);
    const { newborn_patient_id: newbornId, mother_values: motherValues, newborn_values: newbornValues } = p;
    if (newbornId !== null) caller.must(tables.newborns.get(newbornId)?.pregnancyId === pregnancy.id);
    mustBePossible(motherValues);
    mustBePossible(newbornValues);
    const authorUserId = caller.mustBeSignedIn();
    tables.postnatalVisits.insert({
      pregnancyId: pregnancy.id,
      authorUserId,
      visitAt: world.clock.now(),
      motherObservations: textOrNull(p.mother_observations),
      motherValues,
      newbornId,
      newbornObservations: textOrNull(p.newborn_observations),
      newbornValues,
      feeding: p.feeding,
      adviceGiven: textOrNull(p.advice_given),
      dangerSignsExplained: p.danger_signs_explained,
      nextVisitOn: dayOrNull(p.next_visit_on),
    });
    const written = { recordedBy: authorUserId, note: p.mother_observations };
    recordValues(world, pregnancy.patientId, motherValues, written);
    if (newbornId) recordValues(world, newbornId, newbornValues, written);
    return null;
  },
};
