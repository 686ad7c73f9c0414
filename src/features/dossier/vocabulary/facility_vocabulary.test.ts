import { expect, test } from 'vitest';
import type { PickLocalized } from '../../../core/text/language';
import { dossierFieldLabel, facilityTypeCategory, normaliseFacilityType } from './facility_vocabulary';

const inFrench: PickLocalized = (french) => french;

test('a type of facility decides the type of its organisation', () => {
  const categories = [
    'MEDICAL_CENTER',
    'HEALTH_CENTER',
    'SPECIALIZED_HOSPITAL',
    'PHARMACY',
    'toString',
    null,
  ];
  expect(categories.map(facilityTypeCategory)).toEqual([
    'CLINIC',
    'HEALTH_CENTER',
    'HOSPITAL',
    null,
    null,
    null,
  ]);
});

test('of the older categories only those that still say what they said are taken over', () => {
  const stored = ['HOSPITAL', 'OTHER', 'MATERNITY', 'DENTAL_PRACTICE', 'GENERAL_HOSPITAL', undefined];
  expect(stored.map(normaliseFacilityType)).toEqual([
    'GENERAL_HOSPITAL',
    'OTHER',
    'MATERNITY',
    null,
    null,
    null,
  ]);
});

test('codes without a label of their own are still shown', () => {
  expect(dossierFieldLabel(inFrench, 'legal_name')).toBe('legal_name');
});
