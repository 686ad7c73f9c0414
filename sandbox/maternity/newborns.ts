import type { CareRole } from '../../contract/care_team';
import type { Delivery, MotherValue, NewbornValue } from '../../contract/maternity/pregnancies';
import { vitalSigns } from '../../contract/maternity/vital_signs';
import { isLetIn } from '../engine/caller';
import { isInForce } from '../engine/in_force';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { judgeReadings } from '../measurements/alerts';
import { stayPurpose } from '../permissions/care_of_stays';
import { letIntoRecord } from '../permissions/care_relations';
import { openChildRecord } from '../profile/child_record';
import { linkToMother } from '../profile/parent';
import { isPlausibleBirth } from '../record/vaccinations';
import type { Tables } from '../tables';
import { seenAt } from './seen_at';
import type { Pregnancy } from './tables';
import { dayOfBirth, termOn } from './term';

type TakenValues = { [Name in MotherValue | NewbornValue]?: number | null };

const bedside: readonly CareRole[] = ['NURSE', 'MIDWIFE'];

/** The doctors who were there for the birth; her own ones are not the child's. */
const doctorsAtBirth = (
  { deliveries, labourObservations, admissions }: Tables,
  { id, patientId }: Pregnancy,
): string[] => [
  ...deliveries.where((delivery) => delivery.id === id).map(({ attendantUserId }) => attendantUserId),
  ...labourObservations
    .where(({ pregnancyId }) => pregnancyId === id)
    .map(({ authorUserId }) => authorUserId),
  ...admissions
    .where((stay) => stay.patientId === patientId && stay.dischargedAt === null)
    .flatMap(({ careUserIds }) => careUserIds),
];

/** Whoever was with the mother at the birth cares for her child too, for as long. */
function letCareTeamIn(world: World, pregnancy: Pregnancy, childId: string): void {
  const { tables, clock } = world;
  const { patientId: motherId } = pregnancy;
  const since = clock.now();
  const doctors = doctorsAtBirth(tables, pregnancy);
  const team = tables.careRelations.where(
    ({ patientId, userId, role, endedAt }) =>
      patientId === motherId &&
      endedAt === null &&
      (bedside.includes(role) || doctors.includes(userId)) &&
      isLetIn(tables, clock, userId, motherId),
  );
  for (const { userId, role: ofMother } of team) {
    const given = tables.consents.where(
      (consent) =>
        consent.patientId === motherId && consent.granteeUserId === userId && isInForce(consent, clock),
    );
    const ends = given.map(({ expiresAt }) => expiresAt);
    const until = ends.includes(null) ? null : ends.sort().at(-1);
    const role = bedside.includes(ofMother) ? ofMother : 'HOSPITAL_DOCTOR';
    const isForStay = given.length > 0 && given.every(({ purpose }) => purpose === stayPurpose);
    const terms = { ...(until && { until }), ...(isForStay && { purpose: stayPurpose }) };
    letIntoRecord(world, { patientId: childId, userId, role, since, ...terms });
  }
}

/** Opens the records of the children that a woman has just had, with what was measured at their birth. */
export function openNewbornRecords(
  world: World,
  pregnancy: Pregnancy,
  { delivered_at: deliveredAt, newborns }: Delivery,
): void {
  const { tables, clock } = world;
  const mother = tables.patients.mustGet(pregnancy.patientId);
  const dateOfBirth = dayOfBirth(world, mother.id, deliveredAt);
  const term = termOn(pregnancy, dateOfBirth);
  for (const [index, newborn] of newborns.entries()) {
    const { sex, birth_weight_g, apgar_1, apgar_5, notes } = newborn;
    if (!isPlausibleBirth({ birth_weight_g, apgar_1, apgar_5 })) {
      throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    }
    const number = newborns.length > 1 ? ` ${index + 1}` : '';
    const { id } = openChildRecord(tables, {
      fullName: `Nouveau-né${number} de ${mother.fullName}`,
      dateOfBirth,
      sex,
      createdAt: clock.now(),
    });
    tables.patients.update(id, {
      zoneCode: mother.zoneCode,
      addressDetail: mother.addressDetail,
      addressLine: mother.addressLine,
    });
    tables.newborns.insert({ id, pregnancyId: pregnancy.id });
    tables.birthRecords.insert({
      id,
      // A wrong date of the last period mustn't keep a child without a record.
      gestationalAgeDays: isPlausibleBirth({ gestational_age_days: term }) ? term : null,
      weightG: birth_weight_g,
      lengthCm: null,
      headCircumferenceCm: null,
      apgar: [apgar_1, apgar_5, null],
      neonatalHistory: notes.trim(),
      enteredByProfessional: true,
    });
    if (mother.userId) linkToMother(tables, mother.userId, id, clock.now());
    letCareTeamIn(world, pregnancy, id);
  }
}

interface Written {
  recordedBy: string;
  /** Says when it was, where that is long ago. */
  note: string | null;
}

/** What was measured during a pregnancy stands among the readings of mother and child, where it is judged as any other. */
export function recordValues(
  world: World,
  patientId: string,
  { bp_diastolic: secondaryValue = null, ...values }: TakenValues,
  { recordedBy, note }: Written,
): void {
  const { tables } = world;
  const measuredAt = seenAt(world, patientId, note);
  const readings = Object.entries(values).flatMap(([name, value]) => {
    if (value == null) return [];
    const [type, unit, perUnit = 1] = vitalSigns[name as keyof typeof values];
    return tables.measurements.insert({
      patientId,
      type,
      value: value / perUnit,
      secondaryValue: name === 'bp_systolic' ? secondaryValue : null,
      unit,
      measuredAt,
      source: 'PROFESSIONAL_ENTRY',
      status: 'ACTIVE',
      quality: 'GOOD',
      context: null,
      recordedBy,
      evaluation: null,
    });
  });
  judgeReadings(world, readings);
}
