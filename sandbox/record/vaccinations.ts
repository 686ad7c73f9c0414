import { correctedUntil, dueAfter, fullTerm, longestPregnancy } from '../../contract/maternity/pregnancies';
import {
  type BirthRecordParams,
  longestDeferralReason,
  type PlannedDoseStatus,
  type VaccinationDoseRow,
  type VaccinationProcedures,
} from '../../contract/record/vaccinations';
import { addDays, daysBetween } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { mustReadRecord } from '../permissions/record_access';
import type { Patient } from '../profile/tables';
import type { Vaccination } from './tables';
import { doseLabel, schedule, type Vaccine, vaccines } from './vaccination_schedule';

const dueDays = { soon: 30, now: 7, overdue: -28 };
const shortestInterval = 28;

/** What can be measured at a birth at all. */
const birthLimits: Record<
  keyof Omit<BirthRecordParams, 'neonatal_history'>,
  [lowest: number, highest: number]
> = {
  gestational_age_days: [140, longestPregnancy],
  birth_weight_g: [250, 7500],
  birth_length_cm: [20, 65],
  birth_head_circ_cm: [15, 45],
  apgar_1: [0, 10],
  apgar_5: [0, 10],
  apgar_10: [0, 10],
};

/** Whether a birth can have been like that; what isn't given is no fault. */
export const isPlausibleBirth = (data: Partial<BirthRecordParams>): boolean =>
  Object.entries(birthLimits).every(([name, [lowest, highest]]) => {
    const value = data[name as keyof typeof birthLimits] ?? null;
    return value === null || (value >= lowest && value <= highest);
  });

type DoseOf = Pick<Vaccination, 'patientId' | 'vaccineCode' | 'doseNumber'>;

/** How far away a dose is that can be given. */
function nearness(daysLeft: number): PlannedDoseStatus {
  if (daysLeft > dueDays.soon) return 'UPCOMING';
  if (daysLeft > dueDays.now) return 'DUE_SOON';
  return daysLeft > dueDays.overdue ? 'DUE' : 'OVERDUE';
}

/** The doses of one vaccine; each waits for the one before it. */
function dosesOf(
  { tables, clock }: World,
  patient: Readonly<Patient>,
  vaccine: Vaccine,
): VaccinationDoseRow[] {
  const { code, fr, en, ages, latest = Number.POSITIVE_INFINITY } = vaccine;
  const today = clock.today();
  const age = daysBetween(patient.dateOfBirth, today);
  if (Number.isNaN(age)) return [];
  const isThis = (doseNumber: number) => (each: DoseOf) =>
    each.patientId === patient.id && each.vaccineCode === code && each.doseNumber === doseNumber;
  const givenAt = (doseNumber: number) =>
    tables.vaccinations.where(isThis(doseNumber)).find(({ status }) => status === 'ACTIVE');

  return ages.map((plannedAge, index) => {
    const doseNumber = index + 1;
    const [before, given] = [givenAt(index), givenAt(doseNumber)];
    const deferral = tables.vaccinationDeferrals.where(isThis(doseNumber)).at(-1);
    const planned = addDays(patient.dateOfBirth, plannedAge);
    const soonest = addDays(before?.administeredOn ?? planned, before ? shortestInterval : 0);
    const dueOn = soonest.localeCompare(planned) > 0 ? soonest : planned;
    const statusOf = (): PlannedDoseStatus => {
      if (given) return 'DONE';
      if (deferral && (deferral.until === null || deferral.until >= today)) return 'DEFERRED';
      if (age > latest) return 'PAST_CATCH_UP_LIMIT';
      if (index > 0 && !before) return 'WAITING_PREVIOUS_DOSE';
      return nearness(daysBetween(today, dueOn));
    };
    const status = statusOf();
    return {
      vaccine_code: code,
      dose_number: doseNumber,
      name_fr: fr,
      name_en: en,
      dose_label: doseLabel(code, doseNumber),
      status,
      due_on: dueOn,
      catch_up: status === 'OVERDUE',
      given: given
        ? {
            on: given.administeredOn,
            lot: given.lot,
            center: given.center,
            by: given.administeredByName,
            verification: given.verification,
          }
        : null,
      deferral: deferral ? { kind: deferral.kind, reason: deferral.reason, until: deferral.until } : null,
    };
  });
}

/** Every dose that the schedule plans for somebody, the earliest first; for a child who has died, those she got. */
export const plannedDoses = (world: World, patient: Readonly<Patient>): VaccinationDoseRow[] =>
  vaccines
    .flatMap((vaccine) => dosesOf(world, patient, vaccine))
    .filter(({ given }) => given || !patient.hasDied)
    .sort((one, other) => (one.due_on ?? '').localeCompare(other.due_on ?? ''));

const isDose = (code: string, doseNumber: number): boolean =>
  doseNumber >= 1 && doseNumber <= (vaccines.find((vaccine) => vaccine.code === code)?.ages.length ?? 0);

export const vaccinationProcedures: Implementation<VaccinationProcedures> = {
  patient_vaccination_plan({ p_patient }, caller, tables, world) {
    mustReadRecord(world, caller, { patientId: p_patient, action: 'VACCINATIONS_READ' });
    const patient = tables.patients.mustGet(p_patient);
    return {
      schedule,
      date_of_birth: patient.dateOfBirth,
      doses: plannedDoses(world, patient),
      other_vaccinations: tables.vaccinations
        .where(
          ({ patientId, vaccineCode, status }) =>
            patientId === p_patient && vaccineCode === null && status === 'ACTIVE',
        )
        .map((dose) => ({
          name: dose.name ?? '',
          dose: dose.doseNumber === null ? null : `dose ${dose.doseNumber}`,
          on: dose.administeredOn,
          center: dose.center,
        })),
    };
  },

  record_vaccination(params, caller, tables, { clock }) {
    const { p_patient: patientId, p_vaccine_code: vaccineCode, p_dose_number: doseNumber } = params;
    caller.mustActOrCareFor(patientId);
    const { dateOfBirth } = tables.patients.mustGet(patientId);
    const administeredOn = params.p_administered_on;
    if (!isDose(vaccineCode, doseNumber)) throw new Refusal('INVALID_TYPE');
    if (administeredOn < dateOfBirth || administeredOn > clock.latestToday()) {
      throw new Refusal('MEASURED_AT_OUT_OF_RANGE');
    }
    const known = tables.vaccinations.find(
      (dose) =>
        dose.patientId === patientId &&
        dose.vaccineCode === vaccineCode &&
        dose.doseNumber === doseNumber &&
        dose.status === 'ACTIVE',
    );
    const isProfessional = caller.caresFor(patientId);
    // A family has copied it from the card, and a professional says the same.
    if (isProfessional && known?.verification === null && known.administeredOn === administeredOn) {
      tables.vaccinations.update(known.id, { verification: 'CONFIRMED', source: 'CLINICIAN' });
      return null;
    }
    if (known) throw new Refusal('DOSE_ALREADY_RECORDED', 409);
    tables.vaccinations.insert({
      patientId,
      vaccineCode,
      name: null,
      doseNumber,
      administeredOn,
      lot: params.p_lot,
      center: params.p_center,
      administeredByName: params.p_administered_by_name,
      verification: isProfessional ? 'CONFIRMED' : null,
      source: isProfessional ? 'CLINICIAN' : 'PATIENT_REPORTED',
      status: 'ACTIVE',
      enteredByUserId: caller.userId,
      createdAt: clock.now(),
    });
    return null;
  },

  record_vaccination_deferral(params, caller, tables, { clock }) {
    caller.mustCareFor(params.p_patient);
    if (!isDose(params.p_vaccine_code, params.p_dose_number)) throw new Refusal('INVALID_TYPE');
    tables.vaccinationDeferrals.insert({
      patientId: params.p_patient,
      vaccineCode: params.p_vaccine_code,
      doseNumber: params.p_dose_number,
      kind: params.p_kind,
      reason: params.p_reason.slice(0, longestDeferralReason),
      until: params.p_kind === 'CONTRAINDICATION' ? null : params.p_until,
      createdAt: clock.now(),
    });
    return null;
  },

  birth_info({ p_patient }, caller, tables, world) {
    mustReadRecord(world, caller, { patientId: p_patient, action: 'BIRTH_DATA_READ' });
    const birth = tables.birthRecords.get(p_patient);
    const gestation = birth?.gestationalAgeDays ?? null;
    const isPreterm = gestation === null ? null : gestation < fullTerm;
    const age = daysBetween(tables.patients.mustGet(p_patient).dateOfBirth, world.clock.today());
    const [one = null, five = null, ten = null] = birth?.apgar ?? [];
    return {
      gestational_age_days: gestation,
      birth_weight_g: birth?.weightG ?? null,
      birth_length_cm: birth?.lengthCm ?? null,
      birth_head_circ_cm: birth?.headCircumferenceCm ?? null,
      apgar_1: one,
      apgar_5: five,
      apgar_10: ten,
      neonatal_history: birth?.neonatalHistory ?? null,
      preterm: isPreterm,
      corrected_age_days:
        isPreterm && gestation && age < correctedUntil ? Math.max(0, age - (dueAfter - gestation)) : null,
    };
  },

  save_birth_record({ p_patient: id, p_data: data }, caller, tables) {
    caller.mustActOrCareFor(id);
    const isProfessional = caller.caresFor(id);
    const before = tables.birthRecords.get(id);
    if (before?.enteredByProfessional && !isProfessional) throw new Refusal('PROFESSIONAL_RECORD_LOCKED');
    if (!isPlausibleBirth(data)) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    const birth = {
      gestationalAgeDays: data.gestational_age_days,
      weightG: data.birth_weight_g,
      lengthCm: data.birth_length_cm,
      headCircumferenceCm: data.birth_head_circ_cm,
      apgar: [data.apgar_1, data.apgar_5, data.apgar_10] as [number | null, number | null, number | null],
      neonatalHistory: data.neonatal_history,
      enteredByProfessional: isProfessional,
    };
    if (before) tables.birthRecords.update(id, birth);
    else tables.birthRecords.insert({ id, ...birth });
    return null;
  },
};
