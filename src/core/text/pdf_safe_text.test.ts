import { expect, test } from 'vitest';
import { toPdfSafeText } from './pdf_safe_text';

test.each([
  ['“Œuvre” → l’œil… – 5 € •', '"OEuvre" -> l\'oeil... - 5 EUR -'],
  ['1\u202f500\u00a0CDF', '1 500 CDF'],
  ['2 × 3 m², 37 °C\tÿ¡\n', '2 × 3 m², 37 °C\tÿ¡\n'],
  ['≥ 5 μg, ≤ −2, SpO₂', '>= 5 µg, <= -2, SpO2'],
  ['½ ou ⅓, 2⅔, 1⁄2 comprimé', '½ ou 1/3, 2 2/3, 1/2 comprimé'],
  ['10⁶ UI, 10⁻³, 5 m³, ω-3 ≠ β', '10^6 UI, 10^-3, 5 m³, omega-3 <> beta'],
  ['Šimić, e\u0301te\u0301', 'Simic, été'],
  ['Mbɔ\u0301ngɔ Ɛlikya', 'Mbongo Elikya'],
  ['10\u201115 mg/kg, 2⋅4 mg, ⩽ 90, ≯ 3 g', '10-15 mg/kg, 2·4 mg, <= 90, <= 3 g'],
  ['🚫 aspirine, ✔\ufe0f repas, CRP ↑', '[NON] aspirine, [OUI] repas, CRP (hausse)'],
  ['محمد \u202b漢', '???? ?'],
  ['a😀b\u0007c\u0085d👩🏾\u200d⚕\ufe0f', 'abcd'],
])('a PDF prints "%s" as "%s"', (text, printed) => {
  expect(toPdfSafeText(text)).toBe(printed);
});
