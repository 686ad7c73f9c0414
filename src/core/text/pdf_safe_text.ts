const replacements: Readonly<Record<string, string>> = {
  '→': '->',
  '’': "'",
  '‘': "'",
  '“': '"',
  '”': '"',
  '…': '...',
  '•': '-',
  '–': '-',
  '—': '-',
  œ: 'oe',
  Œ: 'OE',
  '€': 'EUR',
  '≥': '>=',
  '≤': '<=',
  // Letters of Lingala, without which a name would be another one.
  ɔ: 'o',
  Ɔ: 'O',
  ɛ: 'e',
  Ɛ: 'E',
  // Dropped, these would turn "−2" into "2", "5 μg" into "5 g" and "≠ 0" into "= 0".
  '−': '-',
  μ: 'µ',
  '≠': '<>',
  '≈': '~',
  '‰': '/1000',
  α: 'alpha',
  β: 'beta',
  γ: 'gamma',
  δ: 'delta',
  ω: 'omega',
};

/** "10⁶" isn't 106, and neither "⅓" nor "1⁄3" is 13. */
const spellNumbers = (text: string): string =>
  text
    .replace(/[¹²³]*[⁰⁴-⁹⁺⁻][⁰-⁹¹²³⁺⁻]*/g, (power) => `^${power.normalize('NFKD')}`)
    .replace(
      /(\d?)([⅐-⅞↉])/g,
      (_, whole: string, part: string) => `${whole && `${whole} `}${part.normalize('NFKD')}`,
    )
    .replaceAll('⁄', '/');

const printable = /[\t\n\r -~¡-ÿ]/;

/**
 * Reduces a text to what the standard fonts of a PDF can print. A letter or digit that they lack keeps its
 * plain form ("Š" is "S", "₂" is "2", a narrow blank is a blank); what has none, such as an emoji, goes.
 */
export function toPdfSafeText(text: string): string {
  let safe = '';
  for (const character of spellNumbers(text.normalize('NFC'))) {
    safe +=
      replacements[character] ??
      (printable.test(character)
        ? character
        : [...character.normalize('NFKD')].filter((part) => printable.test(part)).join(''));
  }
  return safe;
}
