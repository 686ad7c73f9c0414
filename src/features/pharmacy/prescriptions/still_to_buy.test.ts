import { expect, test } from 'vitest';
import type { MyPrescriptionEntry } from './my_prescriptions';
import { stillToBuy } from './still_to_buy';

const now = new Date(2027, 0, 2);

const prescription = (
  items: readonly (readonly [name: string, bought: boolean, treatment: string | null])[],
  changes: { status?: string; validUntil?: string; allergies?: string[] } = {},
) =>
  ({
    status: changes.status ?? 'SIGNED',
    patientId: null,
    allergies: changes.allergies ?? [],
    version: {
      valid_until: changes.validUntil ?? '2027-02-01',
      prescription_items: items.map(([medication_name], line_no) => ({
        id: medication_name,
        line_no,
        medication_name,
      })),
    },
    tracking: {
      items: items.map(([item_id, bought, treatment]) => ({ item_id, bought, treatment })),
    },
  }) as unknown as MyPrescriptionEntry;

const syrup = ['Amoxicilline', false, null] as const;

test.each([
  ['after the way home', [prescription([syrup, ['Zinc', true, null]])], ['Amoxicilline']],
  ['given by nurses', [prescription([['Amoxicilline', false, 'ACTIVE']])], []],
  ['against an allergy', [prescription([syrup], { allergies: ['Amoxicilline'] })], []],
  ['taken already', [prescription([['Zinc (Zinkor)', false, null]])], []],
  ['expired', [prescription([syrup], { validUntil: '2027-01-01' })], []],
  ['cancelled', [prescription([syrup], { status: 'REVOKED' })], []],
  ['prescribed twice', [prescription([syrup]), prescription([syrup])], ['Amoxicilline']],
])('%s', (_case, entries, names) => {
  expect(stillToBuy(entries, ['Zinc'], now)).toEqual(names);
});
