import { expect, test } from 'vitest';
import type { VaccinationDoseRow } from '../../../../contract/record/vaccinations';
import { pickIn } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { doseLines, type VaccinationPlan } from './vaccination_plan';
import { vaccinationReport } from './vaccination_record_pdf';

const planned: VaccinationDoseRow = {
  vaccine_code: 'IPV',
  dose_number: 1,
  name_fr: 'Polio injectable',
  name_en: 'Injectable polio',
  dose_label: null,
  status: 'OVERDUE',
  due_on: '2026-07-02',
  catch_up: true,
  given: null,
  deferral: null,
};
const given = { on: '2026-07-04', lot: 'A1', center: 'Bolingo', by: 'Mme Ilunga', verification: null };
const deferral = { kind: 'DEFERRAL', reason: 'Fièvre', until: '2026-08-01' };

test.each<[Partial<VaccinationDoseRow>, string]>([
  [{}, 'En retard · prévu le 2\u00a0juil.\u00a02026\nRattrapage possible'],
  [
    { status: 'DONE', catch_up: false, given },
    'Fait · prévu le 2\u00a0juil.\u00a02026\nFait le 4\u00a0juil.\u00a02026 · lot A1 · Bolingo · Mme Ilunga (déclaré)',
  ],
  [
    { status: 'NEW_STATUS', due_on: null, catch_up: false, deferral },
    "NEW_STATUS · prévu le —\nReport\u00a0: Fièvre (jusqu'au 1er\u00a0août\u00a02026)",
  ],
])('a dose with %o says what there is to say', (dose, lines) => {
  expect(doseLines(pickIn('fr'), formatIn('fr'), { ...planned, ...dose })).toBe(lines);
});

const report = (plan: Partial<VaccinationPlan>) =>
  vaccinationReport(pickIn('en'), formatIn('en'), {
    name: 'MBUYI Élodie',
    plan: { schedule: null, date_of_birth: null, doses: [], other_vaccinations: [], ...plan },
  });

test('a record lists every dose and, apart from them, what else was given', () => {
  const confirmed = { ...given, lot: null, verification: 'CONFIRMED' };
  const { introLines, sections, footerLabel } = report({
    schedule: { name: 'EPI', version: '2026', source: 'DRC' },
    date_of_birth: '2026-03-26',
    doses: [
      planned,
      { ...planned, dose_label: 'booster', status: 'DONE', given: confirmed },
      { ...planned, deferral: { ...deferral, kind: 'CONTRAINDICATION', reason: 'HIV' } },
    ],
    other_vaccinations: [{ name: 'Typhoid', dose: null, on: '2026-11-26', center: null }],
  });
  expect(introLines.slice(0, 3)).toEqual([
    'Name\u00a0: MBUYI Élodie',
    'Date of birth\u00a0: 26\u00a0Mar\u00a02026',
    'Schedule\u00a0: EPI (2026) — DRC',
  ]);
  expect(footerLabel).toBe(
    'Tuvela RDC — Vaccination record — MBUYI Élodie — Date of birth\u00a0: 26\u00a0Mar\u00a02026',
  );
  expect(sections.map(({ rows }) => rows)).toEqual([
    [
      ['Vaccine — dose', 'Planned', 'Given (lot, centre)'],
      ['Injectable polio — dose 1', '2\u00a0Jul\u00a02026 (Overdue)', '—'],
      ['Injectable polio — booster', '2\u00a0Jul\u00a02026 (Done)', '4\u00a0Jul\u00a02026, Bolingo'],
      ['Injectable polio — dose 1', '2\u00a0Jul\u00a02026 (Overdue)', '—'],
    ],
    [['Typhoid', '26\u00a0Nov\u00a02026', '']],
  ]);
});

test('a plan without schedule, birthday and other vaccinations leaves them out', () => {
  const { introLines, sections } = report({});
  expect(introLines).toHaveLength(2);
  expect(sections).toHaveLength(1);
});
