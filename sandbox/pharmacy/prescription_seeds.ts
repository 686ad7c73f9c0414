import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { medicineId } from './medicine_id';
import { createPrescription, prescribe, type WrittenPrescription } from './prescriptions';

type Line = WrittenPrescription['lines'][number];

/** By the patient and what it is for: `seedPrescriptionId('PATIENT infection')`. */
export const seedPrescriptionId = (name: string): string => seedId(`prescription ${name}`);

const hours: Record<number, string[]> = {
  1: ['08:00'],
  2: ['08:00', '20:00'],
  3: ['08:00', '14:00', '20:00'],
};

const line = (
  code: string | null,
  [medicationName, strength, form]: [name: string, strength: string | null, form: string | null],
  doseText: string,
  timesPerDay: number,
  durationDays: number | null,
  [quantity, quantityUnit]: [number, string],
): Line => {
  const doseTimes = hours[timesPerDay] ?? [];
  return {
    catalogId: code && medicineId(code),
    offCatalogReason: code ? null : 'Préparation de la pharmacie',
    medicationName,
    strength,
    form,
    doseText,
    frequencyText: `${timesPerDay} fois par jour (${doseTimes.join(', ')})`,
    timesPerDay,
    doseTimes,
    durationDays,
    quantity,
    quantityUnit,
  };
};

const paracetamol = line(
  'PARA-500-CP',
  ['Paracétamol (Dolokin)', '500 mg', 'Comprimé'],
  '2 comprimés',
  3,
  5,
  [30, 'comprimés'],
);
const amoxicillin = line(
  'AMOX-500-GEL',
  ['Amoxicilline (Amoxilembe)', '500 mg', 'Gélule'],
  '1 gélule',
  3,
  7,
  [21, 'gélules'],
);
const rehydration = line(
  'SRO-SACHET',
  ['Sels de réhydratation orale', '20,5 g', 'Poudre pour solution buvable'],
  '1 sachet dans 1 litre d’eau propre',
  2,
  3,
  [6, 'sachets'],
);
const amlodipine = line('AMLO-5-CP', ['Amlodipine', '5 mg', 'Comprimé'], '1 comprimé', 1, 90, [
  90,
  'comprimés',
]);
const hydrochlorothiazide = line(
  'HCTZ-25-CP',
  ['Hydrochlorothiazide', '25 mg', 'Comprimé'],
  '1 comprimé',
  1,
  90,
  [90, 'comprimés'],
);
const malariaTreatment = line(
  'AL-20-120-CP',
  ['Artéméther + luméfantrine (Malakita)', '20 mg + 120 mg', 'Comprimé'],
  '2 comprimés',
  2,
  3,
  [12, 'comprimés'],
);
const ciprofloxacin = line('CIPRO-500-CP', ['Ciprofloxacine', '500 mg', 'Comprimé'], '1 comprimé', 2, 5, [
  10,
  'comprimés',
]);
const metronidazole = line('METRO-250-CP', ['Métronidazole', '250 mg', 'Comprimé'], '2 comprimés', 3, 7, [
  42,
  'comprimés',
]);
const zincOintment = line(null, ['Pommade à l’oxyde de zinc', null, null], 'Couche mince', 2, 10, [1, 'pot']);

/** Signed ones that can be bought, one that can't any more, one with a test signature, and a draft. */
export function seedPrescriptions(world: World): void {
  const { clock } = world;
  const written = (
    name: string,
    daysAgo: number,
    validDays: number,
    lines: Line[],
    prescriberUserId = seedUserId('DOCTOR'),
  ): WrittenPrescription => ({
    id: seedPrescriptionId(name),
    patientId: seedId(`patient ${name.split(' ')[0]}`),
    prescriberUserId,
    validDays,
    lines,
    createdAt: clock.now({ days: -daysAgo }),
  });

  prescribe(world, written('PATIENT infection', 1, 30, [paracetamol, amoxicillin, rehydration]));
  prescribe(
    world,
    written('PATIENT pressure', 20, 90, [amlodipine, hydrochlorothiazide], seedDoctorId('Sarah')),
  );
  prescribe(world, written('PATIENT stomach', 12, 60, [ciprofloxacin, metronidazole, rehydration]));
  prescribe(world, written('PATIENT expired', 50, 30, [paracetamol, zincOintment]));
  prescribe(world, written('Nathan malaria', 2, 15, [malariaTreatment]), { isTest: true });
  prescribe(world, written('NURSE pain', 4, 30, [paracetamol]));
  createPrescription(world, written('PATIENT draft', 3, 30, [amoxicillin]));
}
