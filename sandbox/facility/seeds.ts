import { openProfessional } from '../dossier/seeds/open_professional';
import type { ComplianceDocument } from '../dossier/tables';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { admitPatient } from '../workspace/admissions';
import type { Admission } from '../workspace/tables';
import { openWardRecord, seedHospitalId, seedWardId } from '../workspace/ward_seeds';
import type { Bed } from './tables';

/** A second hospital, of which nobody's account is the owner. */
export const secondHospitalId = seedId('organisation Hôpital général Mwinda');

const departmentOf = (kind: string) => seedId(`department ${seedHospitalId} ${kind}`);

/** The head nurse, who manages two hospitals: "pascaline@tuvela.test". */
function seedManager(world: World): void {
  const work = { functionTitle: 'Cadre infirmière', isManager: true };
  openProfessional(world, {
    id: seedId('user nurse Pascaline'),
    kind: 'NURSE',
    names: ['Mwamba', 'Kalonji', 'Pascaline'],
    phone: '+243820000061',
    daysAgo: 180,
    licenseNumber: 'ONIC-18804',
    licensingBody: 'Ordre national des infirmiers du Congo (ONIC)',
    worksAt: [seedHospitalId, secondHospitalId].map((organisationId) => ({ ...work, organisationId })),
  });
}

type Papers = Pick<ComplianceDocument, 'status'> & Partial<ComplianceDocument>;

/** Between them the two hospitals have a paper in every state; what isn't named here is missing or accepted. */
function seedPapers({ tables, clock }: World): void {
  const send = (holderId: string, code: string, daysAgo: number, paper: Papers) =>
    tables.complianceDocuments.insert({
      holderId,
      code,
      path: `${holderId}/${code.toLowerCase()}-${daysAgo}.jpg`,
      number: null,
      issuingAuthority: null,
      expiresOn: null,
      reason: null,
      createdAt: clock.now({ days: -daysAgo }),
      ...paper,
    });
  const authorisation = 'CARE_FACILITY_OPERATING_AUTHORIZATION';
  tables.complianceDocuments.update(seedId(`document ${seedHospitalId} ${authorisation}`), {
    number: 'MSP-2024-0481',
    expiresOn: clock.today({ days: 45 }),
  });
  // The earlier ones still hold, and the hospital's approval with them.
  send(seedHospitalId, 'ORG_REPRESENTATIVE_MANDATE', 6, {
    status: 'REJECTED',
    reason: 'Le mandat n’est pas signé.',
  });
  send(seedHospitalId, 'ORG_PHYSICAL_ADDRESS', 3, {
    status: 'CORRECTIONS_REQUIRED',
    reason: "La photo est coupée : l'adresse manque.",
  });
  send(secondHospitalId, authorisation, 400, { status: 'ACCEPTED', expiresOn: clock.today({ days: -12 }) });
  send(secondHospitalId, 'ORG_LEGAL_EXISTENCE', 2, { status: 'UNDER_REVIEW' });
  send(secondHospitalId, 'ORG_REPRESENTATIVE_MANDATE', 1, { status: 'SUBMITTED' });
}

const womenInBeds = ['Albertine', 'Godelieve', 'Irène', 'Léontine', 'Noëlla', 'Philomène'];
const menInBeds = ['Jean-Bosco', 'Hubert', 'Jérémie', 'Mathieu', 'Octave', 'Roger'];

/** The id of a seeded bed, by its room and label: `seedBedId('Salle des femmes', 'G')`. */
export const seedBedId = (room: string, label: string): string => seedId(`bed ${room} ${label}`);

function seedRooms({ tables, clock }: World): void {
  const since = clock.now({ days: -14 });
  const room = (departmentId: string, building: string | null, name: string, labels: string) => {
    const roomId = seedId(`room ${name}`);
    tables.rooms.insert({ id: roomId, departmentId, building, name });
    for (const label of labels) {
      tables.beds.insert({
        id: seedBedId(name, label),
        roomId,
        label,
        state: 'AVAILABLE',
        note: null,
        since,
      });
    }
  };
  const set = (name: string, label: string, state: Bed['state'], note: string | null = null) =>
    tables.beds.update(seedBedId(name, label), { state, note });
  const lay = (firstNames: string[], name: string) => {
    for (const [index, firstName] of firstNames.entries()) {
      const stay = tables.admissions.mustGet(seedId(`admission ${firstName}`));
      const bedId = seedBedId(name, String.fromCharCode(65 + index));
      tables.admissions.update(stay.id, { bedId });
      tables.beds.update(bedId, { since: stay.admittedAt });
    }
  };
  room(seedWardId, 'Pavillon B', 'Salle des femmes', 'ABCDEFGH');
  room(seedWardId, 'Pavillon B', 'Salle des hommes', 'ABCDEFGH');
  room(departmentOf('EMERGENCY'), null, 'Observation', 'ABCD');
  room(departmentOf('MATERNITY'), 'Pavillon A', 'Suites de couches', 'ABCDEF');
  lay(womenInBeds, 'Salle des femmes');
  lay(menInBeds, 'Salle des hommes');
  set('Salle des femmes', 'H', 'CLEANING');
  set('Salle des hommes', 'G', 'RESERVED');
  set('Salle des hommes', 'H', 'UNAVAILABLE', 'Sommier cassé');

  const declared = { EMERGENCY: 12, MATERNITY: 20, INTERNAL_MEDICINE: 20 };
  for (const [kind, declaredBeds] of Object.entries(declared)) {
    tables.departments.update(departmentOf(kind), { declaredBeds, openingHours: '24 h / 24' });
  }
}

/** Patients who have left, in each of the ways, and some who are expected. */
function seedStays(world: World): void {
  const { tables, clock } = world;
  const past = (
    fullName: string,
    age: number,
    reason: string,
    [from, until]: [number, number],
    status: Admission['status'],
    closure: Admission['closure'] = null,
  ) => {
    const patientId = openWardRecord(world, fullName, 'FEMALE', age);
    const id = seedId(`past admission ${patientId}`);
    const admittedAt = clock.now({ days: -from });
    admitPatient(world, { id, patientId, departmentId: seedWardId, reason, admittedAt });
    const dischargedAt = clock.now({ days: -until });
    tables.admissions.update(id, { status, dischargedAt, closure });
    tables.hospitalStays.update(id, { dischargedAt });
  };
  past('Kanku Mbaya Josette', 47, 'Hypertension sévère', [9, 2], 'LEFT_AGAINST_ADVICE');
  past('Lusamba Ilunga Berthe', 62, 'Pneumonie', [12, 1], 'DISCHARGED');
  past('Safi Amani Espérance', 33, 'Paludisme grave', [16, 11], 'TRANSFERRED', {
    destination: 'OTHER_FACILITY',
    reason: null,
    closedAt: clock.now({ days: -10 }),
  });

  const expect = (patientLabel: string, departmentId: string, plannedFor: string, bedId: string | null) =>
    tables.plannedAdmissions.insert({
      id: seedId(`planned ${patientLabel}`),
      departmentId,
      patientLabel,
      plannedFor,
      adminNote: null,
      bedId,
      status: 'PLANNED',
      statusReason: null,
      createdAt: clock.now({ days: -2 }),
    });
  const at = (day: string) => `${day}T07:00:00.000Z`;
  expect('Ilunga Kabwe Fidèle', seedWardId, at(clock.today()), seedBedId('Salle des hommes', 'G'));
  expect('Réf. MAT-118', departmentOf('MATERNITY'), at(clock.today({ days: 3 })), null);
}

export const seedFacility = [seedManager, seedPapers, seedRooms, seedStays];
