import type { EntrySource } from '../../contract/record/record';
import { seedUserId } from '../account/seeds';
import { addDays } from '../engine/days';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { ClinicalEvent, Vaccination } from './tables';
import { vaccines } from './vaccination_schedule';

/** Two years of consultations, in turn. */
const visits: [type: ClinicalEvent['type'], label: string][] = [
  ['ENCOUNTER', 'Consultation de suivi, tension artérielle'],
  ['SYMPTOM', 'Maux de tête le matin'],
  ['ENCOUNTER', 'Téléconsultation'],
  ['DIAGNOSIS', 'Paludisme simple'],
  ['PROCEDURE', 'Électrocardiogramme'],
];

/** The records of a mother who has been ill, and of her children. */
export function seedRecords({ tables, clock }: World): void {
  const patientId = seedId('patient PATIENT');
  const entry = (name: string, source: EntrySource, daysAgo: number, owner = patientId) => ({
    id: seedId(`entry ${name}`),
    patientId: owner,
    source,
    status: 'ACTIVE' as const,
    enteredByUserId: seedUserId(source === 'CLINICIAN' ? 'DOCTOR' : 'PATIENT'),
    createdAt: clock.now({ days: -daysAgo }),
  });

  tables.allergies.insert({
    ...entry('penicillin', 'CLINICIAN', 400),
    substance: 'Pénicilline',
    category: 'MEDICATION',
    reaction: 'Urticaire',
    verification: 'CONFIRMED',
  });
  tables.allergies.insert({
    ...entry('peanuts', 'PATIENT_REPORTED', 120),
    substance: 'Arachide',
    category: 'FOOD',
    reaction: null,
    verification: null,
  });
  const history = (name: string, source: EntrySource, category: string, years: number) =>
    tables.medicalHistory.insert({
      ...entry(name, source, 380),
      category,
      description: name,
      startDate: clock.today({ years: -years }),
    });
  history('Hypertension artérielle', 'CLINICIAN', 'CHRONIC_CONDITION', 4);
  history('Appendicectomie', 'PATIENT_REPORTED', 'SURGICAL', 12);
  history('Diabète chez la mère', 'PATIENT_REPORTED', 'FAMILY', 20);
  tables.hospitalStays.insert({
    ...entry('malaria stay', 'PATIENT_REPORTED', 300),
    facilityName: 'Hôpital général Mwinda',
    reason: 'Paludisme grave',
    admittedAt: clock.now({ days: -700 }),
    dischargedAt: clock.now({ days: -695 }),
  });
  tables.hospitalStays.insert({
    ...entry('birth stay', 'CLINICIAN', 280),
    facilityName: 'Hôpital Elikya',
    reason: 'Accouchement',
    admittedAt: clock.now({ days: -281 }),
    dischargedAt: clock.now({ days: -278 }),
  });
  for (const [result, daysAgo] of [
    ['POSITIVE', 900],
    ['NEGATIVE', 60],
  ] as const) {
    tables.covidTests.insert({
      ...entry(`covid ${result}`, 'PATIENT_REPORTED', daysAgo),
      testedOn: clock.today({ days: -daysAgo }),
      result,
      testType: 'ANTIGEN',
      hospitalized: result === 'POSITIVE' ? false : null,
      facility: null,
    });
  }
  // More than two pages of the timeline; those of one visit share their instant.
  for (let visit = 0; visit < 27; visit++) {
    for (const part of [0, 1]) {
      const [type, label] = visits[(visit + part) % visits.length] ?? ['ENCOUNTER', 'Consultation'];
      tables.clinicalEvents.insert({
        ...entry(
          `visit ${visit} ${part}`,
          visit === 20 ? 'EMERGENCY_PROVISIONAL' : 'CLINICIAN',
          visit * 26 + 3,
        ),
        type,
        label,
        occurredAt: clock.now({ days: -(visit * 26 + 3) }),
        status:
          part === 1 && visit === 4
            ? 'ENTERED_IN_ERROR'
            : part === 1 && visit === 9
              ? 'SUPERSEDED'
              : 'ACTIVE',
      });
    }
  }

  seedVaccinations(clock.today.bind(clock), (child, dose) =>
    tables.vaccinations.insert({
      ...entry(
        `dose ${child} ${dose.vaccineCode ?? dose.name} ${dose.doseNumber}`,
        'CLINICIAN',
        30,
        seedId(`patient ${child}`),
      ),
      lot: null,
      center: 'Centre de santé Bolingo',
      administeredByName: null,
      ...dose,
    }),
  );
  tables.vaccinationDeferrals.insert({
    id: seedId('deferral Daniella'),
    patientId: seedId('patient Daniella'),
    vaccineCode: 'PCV13',
    doseNumber: 2,
    kind: 'DEFERRAL',
    reason: 'Fièvre le jour du rendez-vous',
    until: clock.today({ days: 21 }),
    createdAt: clock.now({ days: -2 }),
  });
  tables.birthRecords.insert({
    id: seedId('patient Daniella'),
    gestationalAgeDays: 251,
    weightG: 2640,
    lengthCm: 46.5,
    headCircumferenceCm: 33,
    apgar: [7, 9, 10],
    neonatalHistory: 'Photothérapie pendant deux jours.',
    enteredByProfessional: true,
  });
}

type Dose = Pick<Vaccination, 'vaccineCode' | 'name' | 'doseNumber' | 'administeredOn' | 'verification'>;

/** Nathan, of seven years, has nearly all; Daniella, of nine months, has missed some. */
function seedVaccinations(
  today: (shift: { years?: number; days?: number }) => string,
  give: (child: string, dose: Dose) => void,
): void {
  const births = { Nathan: today({ years: -7, days: -45 }), Daniella: today({ days: -280 }) };
  const missed = ['PCV13', 'IPV', 'MR', 'MALARIA', 'YF'];
  for (const { code, ages } of vaccines) {
    for (const [index, age] of ages.entries()) {
      const dose = { vaccineCode: code, name: null, doseNumber: index + 1 };
      if (code !== 'ROTA' && code !== 'MALARIA') {
        give('Nathan', {
          ...dose,
          administeredOn: addDays(births.Nathan, age + 2),
          verification: 'CONFIRMED',
        });
      }
      if (!missed.includes(code) || (code === 'PCV13' && index === 0)) {
        const verification = code === 'OPV' && index === 0 ? null : 'CONFIRMED';
        give('Daniella', { ...dose, administeredOn: addDays(births.Daniella, age + 1), verification });
      }
    }
  }
  for (const [vaccineCode, doseNumber, daysAgo] of [
    ['MR', 1, 3],
    ['MALARIA', 1, 60],
    ['MALARIA', 2, 10],
  ] as const) {
    const administeredOn = today({ days: -daysAgo });
    give('Daniella', { vaccineCode, name: null, doseNumber, administeredOn, verification: 'CONFIRMED' });
  }
  give('Nathan', {
    vaccineCode: null,
    name: 'Typhoïde',
    doseNumber: 1,
    administeredOn: today({ days: -400 }),
    verification: 'CONFIRMED',
  });
}
