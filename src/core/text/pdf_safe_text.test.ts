import { expect, test } from 'vitest';
import { toPdfSafeText } from './pdf_safe_text';

test.each([
  ['“Œuvre” → l’œil… – 5 € •', '"OEuvre" -> l\'oeil... - 5 EUR -'],
  ['1\u202f500\u00a0CDF', '1 500 CDF'],
  ['2 × 3 m², 37 °C\tÿ¡\n', '2 × 3 m², 37 °C\tÿ¡\n'],
  ['≥ 5 μg, ≤ −2, SpO₂', '>= 5 µg, <= -2, SpO2'],
  ['Šimić, e\u0301te\u0301', 'Simic, été'],
  ['Mbɔ\u0301ngɔ Ɛlikya', 'Mbongo Elikya'],
  ['a😀b\u0007c\u0085d漢', 'abcd'],
])('a PDF prints "%s" as "%s"', (text, printed) => {
  expect(toPdfSafeText(text)).toBe(printed);
});
