import type { PrehospitalRecordKind, TransportStatus } from '../../contract/transport';
import { seedUserId } from '../account/seeds';
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { TransportMission, Vehicle } from './tables';

const ambulances = seedId('organisation AMBULANCE');
const otherService = seedId('organisation Ambulances Lisungi');

/** Drives for one ambulance service and runs the other; the paramedic goes with him. */
const seedDriverId = seedId('user driver Alain');
export const seedMissionId = (name: string): string => seedId(`transport ${name}`);

const seedDriver = (world: World) =>
  openProfessional(world, {
    id: seedDriverId,
    kind: 'PARAMEDIC',
    names: ['Mukendi', 'Tshibangu', 'Alain'],
    phone: '+243820000031',
    daysAgo: 220,
    licenseNumber: null,
    zoneCode: 'CD-KN-NGA',
    worksAt: [
      { organisationId: ambulances, functionTitle: 'Chauffeur ambulancier' },
      { organisationId: otherService, functionTitle: 'Responsable', isManager: true },
    ],
  });

/** Two ambulance services with their vehicles, and missions in different states. */
export function seedTransport(world: World): void {
  const { tables, clock } = world;
  tables.organisations.insert({
    id: otherService,
    ownerUserId: null,
    type: 'AMBULANCE_SERVICE',
    status: 'VERIFIED',
    rejectionReason: null,
    legalName: 'Ambulances Lisungi',
    registrationNumber: 'AMB-KIN-0034',
    zoneCode: 'CD-KN-NGA',
    address: 'Avenue de la Libération, 210',
    phone: '+243820000031',
    details: {},
    createdAt: clock.now({ days: -225 }),
  });
  seedDriver(world);

  const vehicle = (
    plate: string,
    details: Omit<Vehicle, 'id' | 'plate' | 'organisationId'>,
    owner = ambulances,
  ) =>
    tables.vehicles.insert({ id: seedId(`vehicle ${plate}`), organisationId: owner, plate, ...details }).id;
  const onTheRoad = vehicle('4821 AB 01', {
    label: 'Nguvu 1',
    level: 'ADVANCED',
    status: 'ON_MISSION',
    equipment: ['Oxygène', 'Défibrillateur', 'Aspirateur'],
  });
  const ready = vehicle('7305 AC 01', {
    label: 'Nguvu 2',
    level: 'BASIC',
    status: 'AVAILABLE',
    equipment: ['Oxygène', 'Brancard'],
  });
  vehicle('1194 AA 01', {
    label: 'Nguvu 3',
    level: 'TRANSPORT_ONLY',
    status: 'OUT_OF_SERVICE',
    equipment: [],
  });
  vehicle(
    '6620 AD 01',
    { label: 'Lisungi 1', level: 'BASIC', status: 'OUT_OF_SERVICE', equipment: ['Brancard'] },
    otherService,
  );

  type Step = [status: TransportStatus, userId: string, minutesAgo: number, note?: string];
  const mission = (
    name: string,
    details: Omit<TransportMission, 'id' | 'organisationId' | 'status' | 'createdAt'>,
    steps: readonly [Step, ...Step[]],
  ) => {
    const id = seedMissionId(name);
    const at = (minutesAgo: number) => clock.now({ minutes: -minutesAgo });
    const [first] = steps;
    const [status] = steps.at(-1) ?? first;
    tables.transportMissions.insert({
      ...details,
      id,
      organisationId: ambulances,
      status,
      createdAt: at(first[2]),
    });
    for (const [reached, userId, minutesAgo, note = null] of steps) {
      tables.transportEvents.insert({ missionId: id, status: reached, userId, note, at: at(minutesAgo) });
    }
    return (kind: PrehospitalRecordKind, minutesAgo: number, values: object, note: string) =>
      tables.prehospitalRecords.insert({
        missionId: id,
        kind,
        userId: seedUserId('PARAMEDIC'),
        values,
        note,
        at: at(minutesAgo),
      });
  };
  const crew = [seedUserId('PARAMEDIC'), seedDriverId];
  const nobodyYet = { vehicleId: null, crewUserIds: [] };

  mission(
    'to the hospital',
    {
      requesterUserId: seedUserId('NURSE'),
      patientId: seedId('patient PATIENT'),
      patientInfo: '',
      pickupAddress: '12, avenue Colonel-Lukusa, Gombe',
      destination: 'Hôpital Elikya, urgences',
      reason: 'Tension très élevée, maux de tête, ne peut pas marcher',
      priority: 'URGENT',
      priorityBasis: 'Protocole HTA, niveau 2',
      vehicleId: onTheRoad,
      crewUserIds: crew,
    },
    [
      ['REQUESTED', seedUserId('NURSE'), 60],
      ['ASSIGNED', seedUserId('AMBULANCE'), 50],
    ],
  );
  mission(
    'dialysis',
    {
      ...nobodyYet,
      requesterUserId: seedUserId('DOCTOR'),
      patientId: null,
      patientInfo: 'Homme de 62 ans, en fauteuil roulant',
      pickupAddress: 'Avenue Mbenseke 48, Ngaliema',
      destination: 'Hôpital général Mwinda, dialyse',
      reason: 'Séance de dialyse',
      priority: 'SCHEDULED',
      priorityBasis: '',
    },
    [['REQUESTED', seedUserId('DOCTOR'), 25]],
  );
  const addRecord = mission(
    'fracture',
    {
      requesterUserId: seedUserId('DOCTOR'),
      patientId: null,
      patientInfo: 'Femme de 30 ans environ, accident de moto',
      pickupAddress: 'Rond-point Ngaba',
      destination: 'Hôpital Elikya, urgences',
      reason: 'Fracture ouverte de la jambe',
      priority: 'IMMEDIATE',
      priorityBasis: '',
      vehicleId: ready,
      crewUserIds: crew,
    },
    [
      ['REQUESTED', seedUserId('DOCTOR'), 1500],
      ['ASSIGNED', seedUserId('AMBULANCE'), 1496],
      ['EN_ROUTE', seedUserId('PARAMEDIC'), 1494],
      ['ON_SCENE', seedUserId('PARAMEDIC'), 1478],
      ['PATIENT_ON_BOARD', seedUserId('PARAMEDIC'), 1465],
      ['IN_TRANSPORT', seedUserId('PARAMEDIC'), 1462],
      ['HANDED_OVER', seedUserId('PARAMEDIC'), 1440, 'Attelle posée, paracétamol 1 g à 14 h 10'],
      ['COMPLETED', seedUserId('PARAMEDIC'), 1425],
    ],
  );
  addRecord('VITALS', 1475, { bp_systolic: 105, bp_diastolic: 70, heart_rate: 112, spo2: 97, gcs: 15 }, '');
  addRecord('CARE', 1470, {}, 'Pansement compressif, attelle');
}
