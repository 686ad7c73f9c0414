import { expect, test } from 'vitest';
import { frenchText } from '../../../core/text/wording';
import { parseServices, parseTariffText, tariffProblem } from './tariff_text';

test('tariffs are read with their prices in cents', () => {
  expect(parseTariffText('C1=Consultation=5000; C2 = Echographie = 12,5 ;')).toEqual([
    { code: 'C1', label: 'Consultation', price_minor: 500000 },
    { code: 'C2', label: 'Echographie', price_minor: 1250 },
  ]);
  expect(parseServices(';Consultation; ; Imagerie;')).toEqual(['Consultation', 'Imagerie']);
});

test.each([
  'C3=Suture',
  'C4=Radio=1=2',
  'C5=Pansement=abc',
  'C6=Pansement=',
  'C7=Pansement=-1',
  'C8=Pansement=2.500',
])('a tariff that would vanish or cost nothing is named: %s', (piece) => {
  const problem = tariffProblem(`C1=Consultation=5000;${piece}`);
  expect(problem && frenchText(problem)).toContain(piece);
});
