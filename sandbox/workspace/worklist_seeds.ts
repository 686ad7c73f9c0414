import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { orderTests, testsOf } from '../laboratory/orders';
import { enterResult } from '../laboratory/results';
import { seededType, seedLaboratoryId } from '../laboratory/seeds';
import { judgeReading } from '../measurements/alerts';
import { medicineId } from '../pharmacy/medicine_id';
import { prescribe } from '../pharmacy/prescriptions';
import { askForSubstitute } from '../pharmacy/substitutions';
import { wardDoctorId, wardPatientId } from './ward_seeds';

/** One of everything that waits for the doctor of the ward, beside the transfers and what emergencies bring. */
export function seedWorklist(world: World): void {
  const { tables, clock } = world;
  const nobodyYet = { acknowledgedByUserId: null, note: null };

  const { id: orderId } = orderTests(world, {
    id: seedId('lab order Albertine'),
    patientId: wardPatientId('Albertine'),
    prescriberUserId: wardDoctorId,
    category: 'BIOLOGY',
    tests: ['Troponine', 'Ionogramme'],
    orderedAt: clock.now({ hours: -6 }),
  });
  tables.labOrders.update(orderId, { organisationId: seedLaboratoryId });
  const itemId = testsOf(tables, orderId)[0]?.id ?? '';
  const result = enterResult(world, {
    id: seedId('lab result Troponine'),
    itemId,
    valueNumeric: 214,
    unit: 'ng/L',
    referenceHigh: 14,
    criticalHigh: 100,
  });
  tables.labResults.update(result.id, { status: 'VALIDATED', validatedAt: clock.now({ minutes: -10 }) });
  tables.specimens.insert({
    id: seedId('specimen Albertine'),
    code: 'TV62094471',
    orderId,
    type: seededType(world, orderId, 'Sang, tube sec'),
    container: 'Tube rouge',
    collectedByUserId: null,
    collectorName: 'Infirmière du service',
    collectedAt: clock.now({ hours: -5 }),
    status: 'RECOLLECT_REQUESTED',
    rejectionReason: 'Hémolysé',
    replacedById: null,
  });

  const reading = tables.measurements.insert({
    id: seedId('measurement Jean-Bosco SPO2'),
    patientId: wardPatientId('Jean-Bosco'),
    type: 'SPO2',
    value: 86,
    secondaryValue: null,
    unit: '%',
    measuredAt: clock.now({ hours: -1 }),
    source: 'PROFESSIONAL_ENTRY',
    status: 'ACTIVE',
    quality: 'GOOD',
    context: null,
    recordedBy: wardDoctorId,
    evaluation: null,
  });
  judgeReading(world, reading);

  const plan = tables.medicationPlans.insert({
    id: seedId('plan Metformine Godelieve'),
    patientId: wardPatientId('Godelieve'),
    prescriptionItemId: null,
    medicationName: 'Metformine',
    strength: '850 mg',
    form: 'comprimé',
    doseText: '1 comprimé',
    frequencyText: '1 fois par jour (08:00)',
    source: 'PRESCRIPTION',
    status: 'ACTIVE',
    startDate: clock.today({ days: -3 }),
    endDate: null,
    reminderTimes: ['08:00'],
    createdAt: clock.now({ days: -3 }),
  });
  tables.adherenceAlerts.insert({
    ...nobodyYet,
    id: seedId('adherence alert Godelieve'),
    patientId: plan.patientId,
    planId: plan.id,
    raisedAt: clock.now({ days: -1, hours: -3 }),
  });

  tables.adverseEvents.insert({
    id: seedId('adverse event Hubert'),
    patientId: wardPatientId('Hubert'),
    planId: null,
    description: 'Vertiges après la nouvelle tablette du matin',
    severity: 'MODERATE',
    reportedAt: clock.now({ hours: -7 }),
    reviewedByUserId: null,
    review: null,
  });

  const { id: versionId } = prescribe(world, {
    id: seedId('prescription Irène'),
    patientId: wardPatientId('Irène'),
    prescriberUserId: wardDoctorId,
    validDays: 30,
    lines: [
      {
        catalogId: medicineId('ARTE-60-INJ'),
        offCatalogReason: null,
        medicationName: 'Artésunate',
        strength: '60 mg',
        form: 'Poudre pour injection',
        doseText: '2 flacons',
        frequencyText: '1 fois par jour (08:00)',
        timesPerDay: 1,
        doseTimes: ['08:00'],
        durationDays: 3,
        quantity: 6,
        quantityUnit: 'flacons',
      },
    ],
    createdAt: clock.now({ hours: -5 }),
  });
  askForSubstitute(world, {
    id: seedId('substitution Irène'),
    itemId: tables.prescriptionItems.find((item) => item.versionId === versionId)?.id ?? '',
    organisationId: seedId('organisation PHARMACY'),
    proposedName: 'Malakita 20 mg + 120 mg',
    reason: 'Rupture de stock',
    createdAt: clock.now({ hours: -3 }),
  });

  tables.clinicalAlerts.insert({
    ...nobodyYet,
    id: seedId('clinical alert Irène'),
    patientId: wardPatientId('Irène'),
    severity: 'WARNING',
    why: 'Fièvre depuis plus de 3 jours sous traitement',
    raisedAt: clock.now({ hours: -4 }),
  });
}
