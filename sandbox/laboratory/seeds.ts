import { typeWithPatient } from '../../src/features/laboratory/specimens/tube_patient';
import { seedUserId } from '../account/seeds';
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { orderTests, testsOf } from './orders';
import { enterResult } from './results';
import type { LabOrder, QualityControl, Specimen } from './tables';

export const seedLaboratoryId = seedId('organisation LABORATORY');
const imagingCentreId = seedId('organisation Centre d’imagerie Nuru');
const technicianId = seedId('user laboratory technician Merveille');

type Limits = [referenceLow: number | null, referenceHigh: number | null, low?: number, high?: number];
type Result = [value: number | string, unit: string | null, limits?: Limits, correctionReason?: string];

/** "merveille@tuvela.test" prepares results at the laboratory, "gloire@tuvela.test" answers for the imaging centre. */
function seedStaff(world: World): void {
  openProfessional(world, {
    id: technicianId,
    kind: 'NURSE',
    names: ['Kabongo', 'Mulumba', 'Merveille'],
    phone: '+243820000071',
    daysAgo: 190,
    licenseNumber: 'TL-KIN-0418',
    worksAt: [{ organisationId: seedLaboratoryId, functionTitle: 'Technicienne de laboratoire' }],
  });
  const radiologistId = seedId('user radiologist Gloire');
  openProfessional(world, {
    id: radiologistId,
    kind: 'DOCTOR',
    names: ['Mwamba', 'Kyungu', 'Gloire'],
    phone: '+243820000072',
    daysAgo: 190,
    licenseNumber: 'CNOM-12066',
    specialtyCode: 'RADIOLOGY',
    zoneCode: 'CD-HK-LUB',
    languages: ['fr', 'sw'],
    worksAt: [{ organisationId: imagingCentreId, functionTitle: 'Radiologue responsable', isManager: true }],
  });
  // She reads pictures all day, and is nobody's doctor at a distance.
  world.tables.callAvailabilities.insert({ id: radiologistId, isAvailable: false });
}

/** As the application writes it, with whose it is. */
export function seededType({ tables }: World, orderId: string, type: string): string {
  const { fullName, dateOfBirth } = tables.patients.mustGet(tables.labOrders.mustGet(orderId).patientId);
  return typeWithPatient(type, {
    patient_name: fullName,
    patient_birth_year: dateOfBirth.slice(0, 4),
  });
}

/** Orders of every state: with all results, some, none yet, one that has expired and one that was cancelled. */
function seedOrders(world: World): void {
  const { tables, clock } = world;

  /** The versions of each test, the first one first; where the last one waits, nobody has validated it yet. */
  const order = (
    patient: string,
    category: LabOrder['category'],
    daysAgo: number,
    tests: Record<string, { versions?: Result[]; waiting?: Result }>,
    more: Partial<Pick<LabOrder, 'priority' | 'clinicalInfo'>> = {},
  ): string => {
    const orderedAt = clock.now({ days: -daysAgo });
    const { id: orderId } = orderTests(world, {
      ...more,
      id: seedId(`lab order ${patient} ${daysAgo}`),
      patientId: seedId(`patient ${patient}`),
      prescriberUserId: seedUserId('DOCTOR'),
      category,
      tests: Object.keys(tests),
      orderedAt,
    });
    for (const { id: itemId, testName } of testsOf(tables, orderId)) {
      const { versions = [], waiting } = tests[testName] ?? {};
      const enter = ([value, unit, limits = [null, null], correctionReason]: Result) => {
        const [referenceLow, referenceHigh, criticalLow = null, criticalHigh = null] = limits;
        const isNumber = typeof value === 'number';
        return enterResult(world, {
          itemId,
          valueNumeric: isNumber ? value : null,
          valueText: isNumber ? null : value,
          unit,
          referenceLow,
          referenceHigh,
          criticalLow,
          criticalHigh,
          correctionReason: correctionReason ?? null,
        });
      };
      for (const version of versions) {
        tables.labResults.update(enter(version).id, { status: 'VALIDATED', validatedAt: orderedAt });
      }
      if (waiting) enter(waiting);
      if (versions.length === 0 && !waiting) continue;
      const organisationId = category === 'IMAGING' ? imagingCentreId : seedLaboratoryId;
      tables.labOrders.update(orderId, { organisationId });
    }
    return orderId;
  };

  const creatinine: Limits = [45, 84, 20, 450];
  order(
    'PATIENT',
    'BIOLOGY',
    1,
    { Potassium: {}, Sodium: {} },
    { priority: 'URGENT', clinicalInfo: 'Crampes et fatigue sous diurétique' },
  );
  const checkUp = order('PATIENT', 'BIOLOGY', 5, {
    Hémoglobine: { versions: [[10.9, 'g/dL', [12, 16, 7, 20]]] },
    'Glycémie à jeun': { versions: [[5.1, 'mmol/L', [3.9, 6.1, 2.5, 25]]] },
    Créatinine: {
      versions: [
        [182, 'µmol/L', creatinine],
        [82, 'µmol/L', creatinine, 'Erreur de saisie'],
      ],
    },
    'Goutte épaisse': { versions: [['Négative', null]] },
    'Hémoglobine glyquée': { waiting: [7.4, '%', [4, 6]] },
  });
  order('PATIENT', 'IMAGING', 40, {
    'Échographie abdominale': { versions: [['Foie, rate et reins de taille normale.', null]] },
  });
  const cancelled = order('PATIENT', 'BIOLOGY', 75, { 'Bilan lipidique': {} });
  tables.labOrders.update(cancelled, { cancelledAt: clock.now({ days: -74 }) });
  const childsSmear = order('Nathan', 'BIOLOGY', 12, {
    'Goutte épaisse': { versions: [['Positive', null]] },
  });
  order('NURSE', 'BIOLOGY', 8, { 'Antigène HBs': { versions: [['Négatif', null]] } });
  order('Astrid', 'BIOLOGY', 2, { 'Numération formule sanguine': {}, 'Goutte épaisse': {} });
  order('Astrid', 'IMAGING', 3, { 'Échographie pelvienne': {} });
  order('Astrid', 'BIOLOGY', 120, { 'Sérologie toxoplasmose': {} });

  const specimen = (
    orderId: string,
    hoursAgo: number,
    details: Pick<Specimen, 'code' | 'type' | 'container' | 'status'> & Partial<Specimen>,
  ) =>
    tables.specimens.insert({
      collectedByUserId: technicianId,
      collectorName: null,
      rejectionReason: null,
      replacedById: null,
      ...details,
      type: seededType(world, orderId, details.type),
      id: seedId(`specimen ${details.code}`),
      orderId,
      collectedAt: clock.now({ hours: -hoursAgo }),
    }).id;
  const blood = { type: 'Sang EDTA', container: 'Tube violet' };
  specimen(checkUp, 3, { ...blood, code: 'TV48120937', status: 'COLLECTED' });
  const second = specimen(checkUp, 117, { ...blood, code: 'TV30957714', status: 'RECEIVED' });
  specimen(checkUp, 119, {
    ...blood,
    code: 'TV71266408',
    status: 'RECOLLECT_REQUESTED',
    rejectionReason: 'Tube coagulé',
    replacedById: second,
  });
  const smear = { type: 'Sang capillaire', container: 'Lame' };
  specimen(childsSmear, 286, { ...smear, code: 'TV55803192', status: 'RECEIVED' });
  specimen(childsSmear, 287, {
    ...smear,
    code: 'TV19640285',
    status: 'REJECTED',
    rejectionReason: 'Lame sans nom',
  });
}

function seedQualityControls({ tables, clock }: World): void {
  const control = (daysAgo: number, run: Partial<QualityControl>) =>
    tables.qualityControls.insert({
      equipment: 'Automate de biochimie 1',
      test_name: 'Potassium',
      control_level: 'Niveau 1',
      control_lot: 'K1-2291',
      expected_value: '3,9',
      measured_value: '3,9',
      unit: 'mmol/L',
      anomaly: '',
      corrective_action: '',
      result: 'PASS',
      ...run,
      organisationId: seedLaboratoryId,
      performedAt: clock.now({ days: -daysAgo, hours: -2 }),
      userId: technicianId,
    });
  control(0, { measured_value: '3,8' });
  control(1, {
    control_level: 'Niveau 2',
    control_lot: 'K2-1180',
    expected_value: '6,1',
    measured_value: '6,9',
    result: 'FAIL',
    anomaly: 'Au-dessus de la limite',
    corrective_action: 'Électrode nettoyée, contrôle refait',
  });
  control(1, { control_level: 'Niveau 2', expected_value: '6,1', measured_value: '6,1' });
  control(70, {});
}

export const seedLaboratory = [seedStaff, seedOrders, seedQualityControls];
