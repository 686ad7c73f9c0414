import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

/** Astrid is in her eighth month, and her midwife knows her from two visits. */
function seedPregnancy({ tables, clock }: World): void {
  const pregnancyId = seedId('pregnancy Astrid');
  tables.pregnancies.insert({
    id: pregnancyId,
    patientId: seedId('patient Astrid'),
    status: 'ONGOING',
    lmpDate: clock.today({ days: -222 }),
    dueDate: null,
    dueDateMethod: 'LMP',
    gravida: 2,
    para: 1,
    riskFactors: ['Césarienne en 2024'],
    obstetricHistory: 'Premier enfant né à terme, 3100 g.',
    openedAt: clock.now({ days: -96 }),
  });
  const visit = (daysAgo: number, values: { weightKg: number; systolic: number; fundalHeightCm: number }) =>
    tables.prenatalVisits.insert({
      ...values,
      id: seedId(`prenatal visit Astrid ${daysAgo}`),
      pregnancyId,
      authorUserId: seedUserId('MIDWIFE'),
      visitAt: clock.now({ days: -daysAgo }),
      diastolic: 74,
      fetalHeartRate: 142,
      fetalMovements: true,
      edema: false,
      urineProtein: 'Négative',
      complaints: null,
      observations:
        'Mouvements fœtaux perçus\u00a0: oui\nŒdèmes\u00a0: non\nProtéinurie (bandelette)\u00a0: Négative\nTraitements\u00a0: Fer et acide folique',
      examsRequested: null,
      treatments: 'Fer et acide folique',
      nextVisitOn: clock.today({ days: 28 - daysAgo }),
    });
  visit(68, { weightKg: 61.5, systolic: 112, fundalHeightCm: 22 });
  visit(12, { weightKg: 65, systolic: 118, fundalHeightCm: 30 });
}

/** Grâce notes her cycles, which have come back after the birth of Daniella. */
function seedCycles({ tables, clock }: World): void {
  for (const [daysAgo, length] of [
    [101, 5],
    [72, 4],
    [44, 5],
    [15, 5],
  ] as const) {
    for (let day = 0; day < length; day++) {
      const date = clock.today({ days: day - daysAgo });
      tables.menstrualDays.insert({
        id: seedId(`menstrual day ${daysAgo} ${day}`),
        patientId: seedId('patient PATIENT'),
        day: date,
        flow: day === 1 ? 'HEAVY' : 'MEDIUM',
        isPainful: day === 0,
      });
    }
  }
}

export const seedMaternity = [seedPregnancy, seedCycles];
