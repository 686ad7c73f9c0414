import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { orderTests, testsOf } from '../laboratory/orders';
import { enterResult } from '../laboratory/results';
import { seedLaboratoryId } from '../laboratory/seeds';
import { medicineId } from '../pharmacy/medicine_id';
import { prescribe } from '../pharmacy/prescriptions';
import { admitPatient } from '../workspace/admissions';
import { openWardRecord, seedHospitalId, seedWardId } from '../workspace/ward_seeds';
import { makeExport } from './exports';

/** People of whom only the figures of the last two months still tell, by how many days ago each came. */
const visitors = [
  ['Bilonda Kasanji Solange', 'FEMALE', 31, 17],
  ['Ekila Bompongo Désiré', 'MALE', 45, 22],
  ['Ilenda Mbaka Fabrice', 'MALE', 27, 26],
  ['Kapita Ngoma Mireille', 'FEMALE', 52, 33],
  ['Luzolo Mayala Prosper', 'MALE', 66, 38],
  ['Makengo Tusevo Nadine', 'FEMALE', 23, 41],
  ['Nyembo Kitenge Aristide', 'MALE', 39, 47],
  ['Sifa Bahati Clémentine', 'FEMALE', 58, 53],
  ['Unda Mateso Gaspard', 'MALE', 49, 59],
] as const;

/** Each of them had appointments, bought a medicine, had a test and stayed at the hospital for some days. */
function seedPastWork(world: World): void {
  const { tables, clock } = world;
  const doctor = seedUserId('DOCTOR');
  for (const [index, [fullName, sex, age, daysAgo]] of visitors.entries()) {
    const patientId = openWardRecord(world, fullName, sex, age);
    const at = clock.now({ days: -daysAgo });
    const later = (days: number) => clock.now({ days: days - daysAgo });
    for (const practitionerUserId of [doctor, seedUserId(sex === 'FEMALE' ? 'MIDWIFE' : 'NURSE')]) {
      const hasCome = index % 4 !== 3;
      tables.appointments.insert({
        id: seedId(`appointment of ${fullName} with ${practitionerUserId}`),
        patientId,
        practitionerUserId,
        mode: 'IN_PERSON',
        status: hasCome ? 'completed' : 'no_show',
        startsAt: at,
        reason: null,
        immediate: false,
        startedAt: hasCome ? at : null,
        createdAt: at,
      });
    }

    const { id: versionId, prescriptionId } = prescribe(world, {
      id: seedId(`prescription of ${fullName}`),
      patientId,
      prescriberUserId: doctor,
      validDays: 10,
      createdAt: at,
      lines: [
        {
          catalogId: medicineId('PARA-500-GEN'),
          offCatalogReason: null,
          medicationName: 'Paracétamol',
          strength: '500 mg',
          form: 'Comprimé',
          doseText: '1 comprimé',
          frequencyText: '3 fois par jour (08:00, 14:00, 20:00)',
          timesPerDay: 3,
          doseTimes: ['08:00', '14:00', '20:00'],
          durationDays: 3,
          quantity: 9,
          quantityUnit: 'comprimés',
        },
      ],
    });
    tables.prescriptions.update(prescriptionId, { status: 'DISPENSED' });
    const item = tables.prescriptionItems.find((each) => each.versionId === versionId);
    tables.dispensations.insert({
      itemId: item?.id ?? '',
      organisationId: seedId('organisation PHARMACY'),
      userId: seedUserId('PHARMACY'),
      lotId: null,
      quantity: 9,
      at,
    });

    const { id: orderId } = orderTests(world, {
      id: seedId(`lab order of ${fullName}`),
      patientId,
      prescriberUserId: doctor,
      category: 'BIOLOGY',
      tests: ['Goutte épaisse'],
      orderedAt: at,
    });
    tables.labOrders.update(orderId, { organisationId: seedLaboratoryId });
    for (const { id: itemId } of testsOf(tables, orderId)) {
      const { id } = enterResult(world, { itemId, valueNumeric: null, valueText: 'Négative' });
      tables.labResults.update(id, { status: 'VALIDATED', validatedAt: at });
    }

    const stayId = seedId(`admission of ${fullName}`);
    admitPatient(world, {
      id: stayId,
      patientId,
      departmentId: seedWardId,
      reason: 'Fièvre persistante',
      admittedAt: at,
    });
    const dischargedAt = later(3 + (index % 3));
    tables.admissions.update(stayId, {
      status: 'DISCHARGED',
      dischargedAt,
      closure: { destination: 'HOME', reason: null, closedAt: later(7) },
    });
    tables.hospitalStays.update(stayId, { dischargedAt });

    tables.careTasks.insert({
      id: seedId(`task for ${fullName}`),
      patientId,
      title: 'Prendre la température toutes les 4 heures',
      details: '',
      category: 'VITALS',
      priority: 'ROUTINE',
      priorityBasis: '',
      status: 'DONE',
      dueAt: null,
      assignedUserId: seedUserId('NURSE'),
      assignedDepartmentId: null,
      createdByUserId: doctor,
      createdAt: at,
      outcomeNote: null,
      notDoneReason: null,
    });
  }
}

/** Journeys of the ambulances before the one that everybody still talks of. */
function seedPastMissions({ tables, clock }: World): void {
  const crew = [seedUserId('PARAMEDIC')];
  for (const daysAgo of [9, 19, 28, 36, 44, 57]) {
    const [createdAt, at] = [clock.now({ days: -daysAgo }), clock.now({ days: -daysAgo, hours: 2 })];
    const { id: missionId } = tables.transportMissions.insert({
      id: seedId(`transport ${daysAgo} days ago`),
      organisationId: seedId('organisation AMBULANCE'),
      requesterUserId: seedUserId('DOCTOR'),
      patientId: null,
      patientInfo: 'Femme de 70 ans, allongée',
      pickupAddress: 'Hôpital général Mwinda',
      destination: 'Avenue Mbenseke 48, Ngaliema',
      reason: 'Retour à domicile après une opération',
      priority: 'SCHEDULED',
      priorityBasis: '',
      status: 'COMPLETED',
      vehicleId: null,
      crewUserIds: crew,
      createdAt,
    });
    const userId = seedUserId('PARAMEDIC');
    tables.transportEvents.insert({ missionId, status: 'COMPLETED', userId, note: null, at });
  }
}

/** Documents of the hospital: validated ones, one that its owner can validate and one that she made herself. */
function seedExports(world: World): void {
  const { tables, clock } = world;
  const [owner, headNurse] = [seedUserId('HOSPITAL'), seedId('user nurse Pascaline')];
  const always = { organisationId: seedHospitalId, from: null, to: null };
  const make = (asked: Pick<Parameters<typeof makeExport>[1], 'kind' | 'format'>, by: string, days: number) =>
    makeExport(world, { ...always, ...asked, generatedByUserId: by }, clock.now({ days: -days })).id;
  const validate = (id: string, by: string, days: number) =>
    tables.facilityExports.update(id, {
      validatedByUserId: by,
      validatedAt: clock.now({ days: -days }),
    });
  validate(make({ kind: 'IDENTITY_SHEET', format: 'PDF' }, owner, 40), headNurse, 39);
  validate(make({ kind: 'DOCUMENTS_STATUS', format: 'PDF' }, headNurse, 12), owner, 11);
  make({ kind: 'BEDS', format: 'CSV' }, headNurse, 2);
  make({ kind: 'SERVICES', format: 'PDF' }, owner, 1);
}

export const seedActivityReports = [seedPastWork, seedPastMissions, seedExports];
