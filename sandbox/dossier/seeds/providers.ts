import type { AccountKind } from '../../../contract/account';
import type { Organisation, Professional } from '../../account/provider_tables';
import { seedAccounts, seedUserId } from '../../account/seeds';
import { seedId } from '../../engine/seed_id';
import type { World } from '../../engine/world';
import { letIntoRecord } from '../../permissions/care_relations';

/** The organisations where the professionals work, and whom they care for. */
export function seedProviders(world: World): void {
  const { tables, clock } = world;
  const createdAt = clock.now({ days: -230 });

  const professional = (
    profession: AccountKind,
    details: Pick<
      Professional,
      'licenseNumber' | 'licensingBody' | 'specialtyCode' | 'zoneCode' | 'languages'
    > &
      Partial<Pick<Professional, 'roles'>>,
  ) =>
    tables.professionals.insert({
      roles: [],
      ...details,
      id: seedUserId(profession),
      profession,
      status: 'VERIFIED',
      rejectionReason: null,
      details: {},
      availableForEmergencies: false,
      createdAt,
    });
  professional('DOCTOR', {
    licenseNumber: 'CNOM-11482',
    licensingBody: "Conseil national de l'Ordre des médecins (CNOM)",
    specialtyCode: 'GENERAL_MEDICINE',
    zoneCode: 'CD-KN-GOM',
    languages: ['fr', 'ln', 'en'],
    roles: ['MEDICAL_ADMIN'],
  });
  professional('NURSE', {
    licenseNumber: 'ONI-20917',
    licensingBody: 'Ordre national des infirmiers du Congo (ONIC)',
    specialtyCode: null,
    zoneCode: 'CD-KN-GOM',
    languages: ['fr', 'ln', 'lu'],
  });
  professional('MIDWIFE', {
    licenseNumber: 'SF-KC-0356',
    licensingBody: null,
    specialtyCode: null,
    zoneCode: 'CD-KC-DIB',
    languages: ['fr', 'lu'],
  });
  professional('PARAMEDIC', {
    licenseNumber: null,
    licensingBody: null,
    specialtyCode: null,
    zoneCode: 'CD-KN-LIM',
    languages: ['fr', 'sw', 'ln'],
  });

  const organisation = (
    name: string,
    owner: AccountKind | null,
    details: Pick<Organisation, 'type' | 'zoneCode' | 'address' | 'registrationNumber'>,
  ) =>
    tables.organisations.insert({
      ...details,
      id: seedId(`organisation ${name}`),
      ownerUserId: owner && seedUserId(owner),
      status: 'VERIFIED',
      rejectionReason: null,
      legalName: seedAccounts.find(({ kind }) => kind === owner)?.fullName ?? name,
      phone: tables.profiles.get(owner && seedUserId(owner))?.phone ?? null,
      details: {},
      createdAt,
    });
  const hospital = organisation('HOSPITAL', 'HOSPITAL', {
    type: 'HOSPITAL',
    zoneCode: 'CD-KN-GOM',
    address: '3, boulevard du 30-Juin',
    registrationNumber: 'MSP-KIN-0481',
  });
  organisation('PHARMACY', 'PHARMACY', {
    type: 'PHARMACY',
    zoneCode: 'CD-KN-GOM',
    address: '27, avenue du Commerce',
    registrationNumber: 'PH-KIN-1102',
  });
  organisation('LABORATORY', 'LABORATORY', {
    type: 'LABORATORY',
    zoneCode: 'CD-KN-LIM',
    address: '9e rue, n° 14',
    registrationNumber: 'LAB-KIN-0077',
  });
  const ambulances = organisation('AMBULANCE', 'AMBULANCE', {
    type: 'AMBULANCE_SERVICE',
    zoneCode: 'CD-KN-LIM',
    address: 'Boulevard Lumumba, 12e rue',
    registrationNumber: 'AMB-KIN-0019',
  });
  organisation('INSURANCE', 'INSURANCE', {
    type: 'MUTUAL',
    zoneCode: 'CD-HK-LUB',
    address: '115, avenue Kasa-Vubu',
    registrationNumber: 'MUT-HK-0008',
  });
  const villageCentre = organisation('Centre de santé de Tshikula', null, {
    type: 'HEALTH_CENTER',
    zoneCode: 'CD-KC-DIB',
    address: 'Village de Tshikula',
    registrationNumber: 'CS-KC-0212',
  });

  const department = (organisationId: string, kind: string, name: string, head: AccountKind | null = null) =>
    tables.departments.insert({
      id: seedId(`department ${organisationId} ${kind}`),
      organisationId,
      kind,
      name,
      status: 'ACTIVE',
      statusNote: null,
      openingHours: null,
      internalContact: null,
      declaredBeds: null,
      declaredRooms: null,
      headUserId: head && seedUserId(head),
      updatedAt: createdAt,
    }).id;
  const consultations = department(hospital.id, 'OUTPATIENT', 'Consultations générales', 'DOCTOR');
  const ward = department(hospital.id, 'INTERNAL_MEDICINE', 'Médecine interne', 'DOCTOR');
  department(hospital.id, 'EMERGENCY', 'Urgences');
  department(hospital.id, 'MATERNITY', 'Maternité');
  const villageMaternity = department(villageCentre.id, 'MATERNITY', 'Maternité', 'MIDWIFE');

  const affiliation = (
    kind: AccountKind,
    organisationId: string,
    departmentId: string | null,
    functionTitle: string,
    isManager = false,
  ) =>
    tables.affiliations.insert({
      id: seedId(`affiliation ${kind} ${departmentId ?? organisationId}`),
      organisationId,
      userId: seedUserId(kind),
      departmentId,
      functionTitle,
      isManager,
      status: 'CONFIRMED',
      initiatedBy: 'ORGANIZATION',
      createdAt,
    });
  affiliation('DOCTOR', hospital.id, consultations, 'Médecin généraliste');
  affiliation('NURSE', hospital.id, ward, 'Infirmière cheffe');
  affiliation('MIDWIFE', villageCentre.id, villageMaternity, 'Sage-femme responsable', true);
  affiliation('PARAMEDIC', ambulances.id, null, 'Secouriste ambulancier');

  for (const patient of ['PATIENT', 'Nathan', 'Daniella']) {
    letIntoRecord(world, {
      id: seedId(`care DOCTOR ${patient}`),
      patientId: seedId(`patient ${patient}`),
      userId: seedUserId('DOCTOR'),
      role: 'GENERAL_DOCTOR',
      since: clock.now({ days: -180 }),
    });
  }
}
