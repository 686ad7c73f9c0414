import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { planDoses } from './doses';
import type { MedicationDose, MedicationPlan } from './tables';

type Treatment = Pick<MedicationPlan, 'medicationName' | 'strength' | 'form' | 'doseText' | 'frequencyText'> &
  Partial<Pick<MedicationPlan, 'patientId'>>;
type Outcome = Pick<MedicationDose, 'status'> & Partial<Pick<MedicationDose, 'skipReason'>>;

/** Treatments with a dose in every state around the hour at which the backend starts for the first time. */
export function seedTreatments(world: World): void {
  const { tables, clock } = world;
  const halfHour = 1_800_000;
  const start = Math.floor(Date.parse(clock.now()) / halfHour) * halfHour;
  const at = (hours: number) => new Date(start + hours * 2 * halfHour).toISOString();

  /** By how many hours from now the doses of a day lie, and what has become of those that are past. */
  const treatment = (
    hours: number[],
    outcomes: Record<number, Outcome>,
    { patientId = seedId('patient PATIENT'), ...treatmentOf }: Treatment,
  ) => {
    const plan = tables.medicationPlans.insert({
      ...treatmentOf,
      id: seedId(`plan ${treatmentOf.medicationName}`),
      patientId,
      prescriptionItemId: null,
      source: 'PRESCRIPTION',
      status: 'ACTIVE',
      startDate: clock.today({ days: -3 }),
      endDate: clock.today({ days: 6 }),
      reminderTimes: hours.map((hour) => at(hour + hoursAheadFor(tables, patientId)).slice(11, 16)).sort(),
      createdAt: clock.now({ days: -3 }),
    });
    planDoses(world, plan);
    for (const dose of tables.medicationDoses.where(({ planId }) => planId === plan.id)) {
      if (dose.scheduledAt >= at(0)) continue;
      const hour = hours.find((each) => at(each) === dose.scheduledAt);
      const outcome = (hour !== undefined && outcomes[hour]) || { status: 'TAKEN' };
      const isTaken = outcome.status !== 'SKIPPED' && outcome.status !== 'MISSED';
      tables.medicationDoses.update(dose.id, {
        ...outcome,
        takenAt: isTaken ? dose.scheduledAt : null,
        recordedByUserId: outcome.status === 'MISSED' ? null : seedUserId('NURSE'),
      });
    }
  };

  treatment(
    [-11, -5, 1, 7],
    { [-11]: { status: 'TAKEN_LATE' } },
    {
      medicationName: 'Paracétamol',
      strength: '500 mg',
      form: 'comprimé',
      doseText: '2 comprimés',
      frequencyText: 'Toutes les 6 heures',
    },
  );
  treatment(
    [-8, 0, 8],
    { [-8]: { status: 'SKIPPED', skipReason: 'Patiente absente, en radiologie' } },
    {
      medicationName: 'Benzylpénicilline',
      strength: "1\u00a0million d'unités",
      form: 'poudre pour injection',
      doseText: '1 flacon en intraveineuse',
      frequencyText: 'Toutes les 8 heures',
    },
  );
  treatment(
    [-3],
    { [-3]: { status: 'MISSED' } },
    {
      medicationName: 'Amlodipine',
      strength: '5 mg',
      form: 'comprimé',
      doseText: '1 comprimé',
      frequencyText: 'Une fois par jour',
    },
  );
  treatment(
    [0],
    {},
    {
      patientId: seedId('patient Nathan'),
      medicationName: 'Sulfate de zinc',
      strength: '20 mg',
      form: 'comprimé dispersible',
      doseText: '1 comprimé dans un peu d’eau',
      frequencyText: 'Une fois par jour',
    },
  );

  tables.medicationPlans.insert({
    id: seedId('plan Fer'),
    patientId: seedId('patient PATIENT'),
    prescriptionItemId: null,
    medicationName: 'Fer + acide folique',
    strength: null,
    form: 'comprimé',
    doseText: '1 comprimé au repas',
    frequencyText: null,
    source: 'PATIENT',
    status: 'INTERRUPTION_REPORTED',
    startDate: null,
    endDate: null,
    reminderTimes: [],
    createdAt: clock.now({ days: -20 }),
  });
}
