/*
 * Renders the directory panel to static markup and checks the text a reader would see, once for a
 * full row and once for rows with gaps.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import type { JsonMap } from '../../../core/backend/json_map';
import { ProfessionalInfoPanel } from './professional_info_panel';

/**
 * Each tag becomes a bar, so the end of a value stays visible in the text.
 */
const textOf = (row: JsonMap): string =>
  renderToStaticMarkup(<ProfessionalInfoPanel row={row} />).replace(/<[^>]+>/g, '|');

const doctor = {
  tuvela_number: 'TVL-1',
  profession: 'DOCTOR',
  specialty: { name: 'Pédiatrie' },
  areas: ['Néonatologie', 'Asthme', 'Vaccins', 'Nutrition'],
  organization: { name: 'Hôpital Elikya' },
  experience: { years: 1, estimated: true },
};

test('a doctor is introduced with her specialty and its first three areas', () => {
  const text = textOf(doctor);
  // The bar right after Vaccins shows that the fourth area, Nutrition, was cut off.
  expect(text).toContain('Pédiatrie — Néonatologie, Asthme, Vaccins|');
  expect(text).toContain('1 year of experience (estimate: exact date not provided)');
});

test('what the directory does not know is said, never guessed', () => {
  // DENTIST is not DOCTOR, so the specialty is left out even though the row has one.
  const text = textOf({ profession: 'DENTIST', specialty: { name: 'Hidden' } });
  expect(text).toContain('—');
  expect(text).toContain('Health professional');
  expect(text).toContain('Not provided');
  expect(text).toContain('Experience not provided');
  expect(text).not.toContain('Hidden');
  expect(textOf({ profession: 'DOCTOR' })).toContain('Specialisation not provided');
});
