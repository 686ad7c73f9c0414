import { expect, test } from 'vitest';
import { wordingIn } from '../../core/text/wording';
import { doseTimesIn, frequencyIn, writeFrequency } from './frequency';

test.each(['fr', 'en'] as const)('what was written in %s is read in both languages', (language) => {
  const written = wordingIn(language, writeFrequency(2, ['08:00', '20:00'], 'après le repas'));
  expect(frequencyIn(written)).toEqual([
    '2 fois par jour (08:00, 20:00), après le repas',
    '2 times a day (08:00, 20:00), après le repas',
  ]);
});

test('once isn’t "1 times"', () => {
  expect(frequencyIn('1 fois par jour (08:00)')).toEqual(['1 fois par jour (08:00)', 'once a day (08:00)']);
});

test('the hours of the doses are found again', () => {
  expect(doseTimesIn('2 times a day (08:00, 20:00), after meals')).toEqual(['08:00', '20:00']);
  expect(doseTimesIn('Le soir')).toEqual([]);
});

test('words of the doctor’s own stay as they are', () => {
  expect(frequencyIn('Toutes les 6 heures')).toBe('Toutes les 6 heures');
});
