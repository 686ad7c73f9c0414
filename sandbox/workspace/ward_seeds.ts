import { openAccount, seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { stayPurpose } from '../permissions/care_of_stays';
import { letIntoRecord } from '../permissions/care_relations';
import type { Patient } from '../profile/tables';
import { admitPatient } from './admissions';

export const seedHospitalId = seedId('organisation HOSPITAL');
export const seedWardId = seedId(`department ${seedHospitalId} INTERNAL_MEDICINE`);

/** The doctor of the ward: "florence@tuvela.test". */
export const wardDoctorId = seedId('user doctor Florence');

function seedWardDoctor(world: World): void {
  const { tables, clock } = world;
  openProfessional(world, {
    id: wardDoctorId,
    kind: 'DOCTOR',
    names: ['Zola', 'Nlandu', 'Florence'],
    phone: '+243820000051',
    daysAgo: 190,
    licenseNumber: 'CNOM-10377',
    licensingBody: "Conseil national de l'Ordre des médecins (CNOM)",
    specialtyCode: 'INTERNAL_MEDICINE',
    languages: ['fr', 'kg'],
    worksAt: [
      { organisationId: seedHospitalId, departmentId: seedWardId, functionTitle: 'Médecin du service' },
    ],
  });
  const createdAt = clock.now({ days: -190 });
  // The operator's page shows the code that her authenticator application would.
  tables.factors.insert({
    id: seedId('factor Florence'),
    userId: wardDoctorId,
    friendlyName: 'Tuvela',
    secret: 'MBOTETUVELAWARDSECRETFORTESTS234',
    verified: true,
    createdAt,
    updatedAt: createdAt,
  });
  // She is at the beds all day, and nobody's doctor at a distance.
  tables.callAvailabilities.insert({ id: wardDoctorId, isAvailable: false });
}

/** By the first name of somebody on the ward, or on her way there. */
export const wardPatientId = (firstName: string): string => seedId(`patient ${firstName}`);

type Inpatient = [name: string, sex: Patient['sex'], age: number, reason: string, daysAgo: number];

const inpatients: Inpatient[] = [
  ['Bokungu Lompoko Albertine', 'FEMALE', 58, 'Insuffisance cardiaque', 3],
  ['Diyoka Mbenza Jean-Bosco', 'MALE', 71, 'Pneumonie', 2],
  ['Fwamba Tshala Godelieve', 'FEMALE', 44, 'Déséquilibre du diabète', 5],
  ['Kabasele Ngoyi Hubert', 'MALE', 63, 'Accident vasculaire cérébral', 9],
  ['Lelo Mavungu Irène', 'FEMALE', 36, 'Paludisme grave', 1],
  ['Matondo Kiala Jérémie', 'MALE', 29, 'Fièvre typhoïde', 4],
  ['Mwepu Kalenga Léontine', 'FEMALE', 67, 'Anémie sévère', 2],
  ['Ngandu Kasonga Mathieu', 'MALE', 52, "Ulcère de l'estomac", 6],
  ['Nzuzi Luyeye Noëlla', 'FEMALE', 24, 'Crise drépanocytaire', 1],
  ['Omba Lokale Octave', 'MALE', 48, 'Tuberculose pulmonaire', 12],
  ['Pemba Makaya Philomène', 'FEMALE', 75, 'Déshydratation', 1],
  ['Tambwe Shabani Roger', 'MALE', 60, 'Insuffisance rénale', 7],
];

/** Whom the doctor of the ward has in her care already. */
const inHerCare = ['Albertine', 'Jean-Bosco', 'Godelieve', 'Hubert', 'Irène'];

const firstNameOf = (fullName: string) => fullName.split(' ').at(-1) ?? '';

/** The record of somebody whom only the hospital knows, unless she has an account. */
export const openWardRecord = (
  { tables, clock }: World,
  fullName: string,
  sex: Patient['sex'],
  age: number,
  userId: string | null = null,
): string =>
  tables.patients.insert({
    id: wardPatientId(firstNameOf(fullName)),
    userId,
    recordNumber: `TVL-${10482500 + tables.patients.all().length}`,
    fullName,
    sex,
    dateOfBirth: clock.today({ years: -age, days: -age * 3 }),
    zoneCode: 'CD-KN-GOM',
    addressLine: null,
    addressDetail: null,
    emergencyContact: null,
    heightCm: null,
    bloodGroup: null,
    bloodGroupVerifiedAt: null,
    createdAt: clock.now({ days: -60 }),
  }).id;

function seedWardPatients(world: World): void {
  const { tables, clock } = world;

  for (const [fullName, sex, age, reason, days] of inpatients) {
    const patientId = openWardRecord(world, fullName, sex, age);
    const admittedAt = clock.now({ days: -days });
    const id = seedId(`admission ${firstNameOf(fullName)}`);
    admitPatient(world, { id, patientId, departmentId: seedWardId, reason, admittedAt });
    if (!inHerCare.includes(firstNameOf(fullName))) continue;
    const care = { role: 'HOSPITAL_DOCTOR', since: admittedAt, purpose: stayPurpose } as const;
    letIntoRecord(world, { ...care, patientId, userId: wardDoctorId });
    tables.admissions.update(id, { careUserIds: [wardDoctorId] });
  }

  const names: [string, string, string] = ['Wivine', 'Mputu', 'Thérèse'];
  const person = { email: 'therese@tuvela.test', kind: 'PATIENT', names, fullName: names.join(' ') } as const;
  const userId = seedId('user patient Thérèse');
  openAccount(world, person, userId, '+243820000052');
  letIntoRecord(world, {
    patientId: openWardRecord(world, person.fullName, 'FEMALE', 39, userId),
    userId: seedDoctorId('Félicien'),
    role: 'GENERAL_DOCTOR',
    since: clock.now({ days: -40 }),
  });
  openWardRecord(world, 'Yav Kapend Urbain', 'MALE', 55);
  const transfer = (firstName: string, reason: string, toDepartmentId: string | null, hoursAgo: number) =>
    tables.transferRequests.insert({
      id: seedId(`transfer ${firstName}`),
      patientId: wardPatientId(firstName),
      fromOrganisationId: seedId('organisation Centre de santé de Tshikula'),
      toOrganisationId: seedHospitalId,
      toDepartmentId,
      requestedByUserId: seedUserId('MIDWIFE'),
      reason,
      status: 'REQUESTED',
      note: null,
      createdAt: clock.now({ hours: -hoursAgo }),
    });
  transfer('Thérèse', 'Hépatite aiguë, besoin de surveillance', seedWardId, 2);
  transfer('Urbain', 'Douleurs thoraciques à explorer', null, 5);
}

export const seedWard = [seedWardDoctor, seedWardPatients];
