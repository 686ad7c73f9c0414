import { isAwaitedMembership } from '../../contract/coverage/memberships';
import type { RecordOverviewRow } from '../../contract/record/record';
import type { Table } from '../engine/table';
import type { World } from '../engine/world';
import { zoneLabel } from '../geo/zones';
import type { Patient } from '../profile/tables';
import { cancerTreatments, followedConditions } from './followed_care';
import { isTakenNow } from './running_treatment';
import { doseLabel, vaccineName } from './vaccination_schedule';

interface Entry {
  id: string;
  patientId: string;
  status: string;
}

const newestFirst = <Row>(rows: Row[], dayOf: (row: Row) => string): Row[] =>
  [...rows].sort((one, other) => dayOf(other).localeCompare(dayOf(one)));

/** Others are over, or never began. */
const isShown = (status: string) =>
  status === 'ACTIVE' || status === 'SUSPENDED' || isAwaitedMembership(status);

/** What a record says today; wrong and replaced entries are left out. */
export function recordSummary(world: World, patient: Readonly<Patient>): RecordOverviewRow {
  const { tables, clock } = world;
  const standing = <Row extends Entry>(table: Table<Row>): Readonly<Row>[] =>
    table.where(({ patientId, status }) => patientId === patient.id && status === 'ACTIVE');
  const profile = tables.profiles.get(patient.userId);
  const [weight] = newestFirst(
    tables.measurements.where(
      ({ patientId, type, status }) =>
        patientId === patient.id && type === 'BODY_WEIGHT' && status === 'ACTIVE',
    ),
    ({ measuredAt }) => measuredAt,
  );
  const history = standing(tables.medicalHistory);
  const isCondition = ({ category }: { category: string }) => category === 'CHRONIC_CONDITION';
  return {
    patient_id: patient.id,
    record_number: patient.recordNumber,
    full_name: patient.fullName,
    date_of_birth: patient.dateOfBirth,
    age: clock.ageOf(patient.dateOfBirth),
    sex: patient.sex,
    blood_group: patient.bloodGroup,
    blood_group_verified: patient.bloodGroupVerifiedAt !== null,
    emergency_contact: patient.emergencyContact,
    photo_path: profile?.photoPath ?? null,
    phone: profile?.phone ?? null,
    zone_label: zoneLabel(patient.zoneCode),
    address_detail: patient.addressDetail,
    address_line: patient.addressLine,
    height_cm: patient.heightCm,
    weight: weight ? { kg: weight.value, at: weight.measuredAt } : null,
    allergies: standing(tables.allergies).map(({ substance, category, reaction, verification, source }) => ({
      substance,
      category,
      reaction,
      verification,
      source,
    })),
    conditions: [
      ...followedConditions(world, patient.id).map((each) => ({ ...each, source: 'CLINICIAN' })),
      ...history
        .filter(isCondition)
        .map(({ description, startDate, source }) => ({ label: description, since: startDate, source })),
    ],
    treatments: [
      ...cancerTreatments(world, patient.id).map((name) => ({ name, strength: null, dose: null })),
      ...tables.medicationPlans
        .where((plan) => plan.patientId === patient.id && isTakenNow(plan))
        .map(({ medicationName, strength, doseText }) => ({
          name: medicationName,
          strength,
          dose: doseText,
        })),
    ],
    insurance: tables.insuranceMemberships
      .where(({ patientId, status }) => patientId === patient.id && isShown(status))
      .map(({ organisationId, memberNumber, policyNumber, status }) => ({
        insurer: tables.organisations.mustGet(organisationId).legalName,
        member_number: memberNumber,
        policy_number: policyNumber,
        status,
      })),
    external_coverages: tables.externalCoverages
      .where(
        ({ patientId, validUntil }) =>
          patientId === patient.id && (validUntil === null || validUntil >= clock.today()),
      )
      .map(({ name, memberNumber }) => ({ name, member_number: memberNumber })),
    hospitalizations: newestFirst(standing(tables.hospitalStays), (stay) => stay.admittedAt).map((stay) => ({
      reason: stay.reason,
      facility: stay.facilityName,
      admitted_at: stay.admittedAt,
      discharged_at: stay.dischargedAt,
      source: stay.source,
    })),
    covid_tests: newestFirst(standing(tables.covidTests), (test) => test.testedOn).map((test) => ({
      result: test.result,
      tested_on: test.testedOn,
      hospitalized: test.hospitalized,
      facility: test.facility,
    })),
    vaccinations: newestFirst(standing(tables.vaccinations), (dose) => dose.administeredOn).map((dose) => ({
      name: dose.name ?? vaccineName(dose.vaccineCode, 'fr'),
      dose: doseLabel(dose.vaccineCode, dose.doseNumber),
      on: dose.administeredOn,
      verification: dose.verification,
    })),
    history: history
      .filter((item) => !isCondition(item))
      .map(({ description, category, startDate, source }) => ({
        label: description,
        category,
        start: startDate,
        source,
      })),
  };
}
