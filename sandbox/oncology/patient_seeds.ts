import { openAccount, seedUserId } from '../account/seeds';
import { fingerprint } from '../engine/seal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { orderTests } from '../laboratory/orders';
import { letIntoRecord } from '../permissions/care_relations';
import { nextRecordNumber } from '../profile/record_number';
import { seedOncologistId } from './network_seeds';

export const oncologyPatientId = seedId('patient Rachel');
export const oncologyPatientUserId = seedId('user patient Rachel');

/** A woman in the middle of her chemotherapy, followed by an oncologist and by her general doctor. */
export function seedOncologyPatient(world: World): void {
  const { tables, clock } = world;
  const patientId = oncologyPatientId;
  const oncologist = seedOncologistId('Divine');
  const names: [string, string, string] = ['Mbuyi', 'Kanku', 'Rachel'];
  const fullName = names.join(' ');
  const account = { email: 'rachel@tuvela.test', kind: 'PATIENT', names, fullName } as const;
  openAccount(world, account, oncologyPatientUserId, '+243820000053');
  tables.patients.insert({
    id: patientId,
    userId: oncologyPatientUserId,
    recordNumber: nextRecordNumber(tables),
    fullName,
    sex: 'FEMALE',
    dateOfBirth: clock.today({ years: -48, days: -70 }),
    zoneCode: 'CD-KN-MAS',
    addressLine: 'Quartier 3, avenue Lemba, 17',
    addressDetail: null,
    emergencyContact: null,
    heightCm: 161,
    bloodGroup: null,
    bloodGroupVerifiedAt: null,
    createdAt: clock.now({ days: -180 }),
  });
  for (const [userId, role] of [
    [oncologist, 'SPECIALIST'],
    [seedUserId('DOCTOR'), 'GENERAL_DOCTOR'],
  ] as const) {
    letIntoRecord(world, { patientId, userId, role, since: clock.now({ days: -90 }) });
  }

  const written = (name: string, daysAgo: number) =>
    ({
      id: seedId(`entry Rachel ${name}`),
      patientId,
      source: 'CLINICIAN',
      status: 'ACTIVE',
      enteredByUserId: oncologist,
      createdAt: clock.now({ days: -daysAgo }),
    }) as const;
  const { id: diagnosisId } = tables.clinicalEvents.insert({
    ...written('diagnosis', 80),
    type: 'DIAGNOSIS',
    label: 'Cancer du sein gauche',
    occurredAt: clock.now({ days: -80 }),
    coding: { code: 'C50.9', system: 'ICD10', isConfirmed: true },
  });
  tables.clinicalEvents.insert({
    ...written('anaemia', 20),
    type: 'DIAGNOSIS',
    label: 'Anémie légère',
    occurredAt: clock.now({ days: -20 }),
  });
  orderTests(world, {
    id: seedId('lab order Rachel'),
    patientId,
    prescriberUserId: oncologist,
    category: 'IMAGING',
    tests: ['Mammographie', 'Échographie mammaire'],
    orderedAt: clock.now({ days: -85 }),
  });

  const consultedAt = clock.now({ days: -68 });
  const consultation = { patientId, practitionerUserId: oncologist };
  const { id: appointmentId } = tables.appointments.insert({
    ...consultation,
    id: seedId('appointment Rachel'),
    mode: 'IN_PERSON',
    status: 'completed',
    startsAt: consultedAt,
    reason: null,
    immediate: false,
    startedAt: consultedAt,
    createdAt: consultedAt,
  });
  const content = {
    motif: 'Choix du traitement.',
    diagnostic: 'Cancer du sein gauche, sans atteinte des ganglions.',
    traitement: 'Quatre séances de chimiothérapie, puis chirurgie.',
  };
  tables.consultationReports.insert({
    ...consultation,
    appointmentId,
    id: seedId('report Rachel'),
    status: 'SIGNED',
    content,
    workingText: '',
    aiAssisted: false,
    transcriptId: null,
    createdAt: consultedAt,
    signedAt: consultedAt,
    sha256: fingerprint(content),
  });

  tables.oncologySheets.insert({
    id: seedId('oncology sheet Rachel'),
    patientId,
    status: 'ACTIVE',
    cancerSite: 'Sein gauche',
    histology: 'Carcinome canalaire infiltrant',
    stageSystem: 'TNM',
    stage: 'T2 N0 M0',
    notes: '',
    diagnosedOn: clock.today({ days: -80 }),
    diagnosisId,
    recordedByUserId: oncologist,
    createdAt: clock.now({ days: -80 }),
  });
  const plan = (title: string, modality: string, status: string, days: [start: number, end: number]) =>
    tables.treatmentPlans.insert({
      id: seedId(`treatment plan Rachel ${modality}`),
      patientId,
      modality,
      title,
      description: '',
      status,
      start_on: clock.today({ days: days[0] }),
      end_on: clock.today({ days: days[1] }),
      authorUserId: oncologist,
      createdAt: clock.now({ days: -70 }),
    }).id;
  plan('Chirurgie du sein', 'SURGERY', 'PLANNED', [45, 45]);
  const chemotherapy = plan('Chimiothérapie avant chirurgie', 'CHEMOTHERAPY', 'ACTIVE', [-42, 24]);
  for (const day of [-42, -21, 2, 23]) {
    tables.treatmentSessions.insert({
      id: seedId(`treatment session Rachel ${day}`),
      planId: chemotherapy,
      scheduled_at: new Date(`${clock.today({ days: day })}T08:30:00+01:00`).toISOString(),
      place: 'Hôpital Elikya, hôpital de jour',
      notes: day === 2 ? 'Venir avec le résultat de la prise de sang de la veille.' : '',
      status: day < 0 ? 'DONE' : 'SCHEDULED',
    });
  }
  tables.sideEffectReports.insert({
    id: seedId('side effects Rachel'),
    patientId,
    planId: chemotherapy,
    effects: { fatigue: 2, nausea: 1 },
    note: 'Surtout les trois premiers jours',
    alerts: 0,
    reportedAt: clock.now({ days: -18 }),
  });
}
