/** What the standard fonts of a PDF lack, below its spelling. Dropped, "10‑15 mg" would be "1015 mg". */
const spellings: Readonly<Record<string, string>> = {
  "'": '‘’ʼ',
  '"': '“”„',
  '-': '•−‐‒–—―',
  ' ': '\u2028\u2029',
  '...': '…',
  '/': '∕',
  '·': '⋅∙',
  '~': '≈∼〜',
  '<=': '≤⩽≦≯',
  '>=': '≥⩾≧≮',
  '<>': '≠',
  '->': '→',
  '/1000': '‰',
  EUR: '€',
  '(hausse)': '↑↗',
  '(baisse)': '↓↘',
  '[OUI]': '✓✔✅☑',
  '[NON]': '✗✘❌🚫⛔',
  oe: 'œ',
  OE: 'Œ',
  // Letters of Congolese languages, without which a name would be another one.
  o: 'ɔ',
  O: 'Ɔ',
  e: 'ɛ',
  E: 'Ɛ',
  ng: 'ŋ',
  Ng: 'Ŋ',
  b: 'ɓ',
  B: 'Ɓ',
  d: 'ɗ',
  D: 'Ɗ',
  µ: 'μ',
  alpha: 'α',
  beta: 'β',
  gamma: 'γ',
  delta: 'δ',
  omega: 'ω',
};
const spellingOf = new Map(
  Object.entries(spellings).flatMap(([spelling, characters]) =>
    [...characters].map((character) => [character, spelling] as const),
  ),
);

/** "10⁶" isn't 106, and neither "⅓" nor "1⁄3" is 13. */
const spellNumbers = (text: string): string =>
  text
    .replace(/[¹²³]*[⁰⁴-⁹⁺⁻][⁰-⁹¹²³⁺⁻]*/g, (power) => `^${power.normalize('NFKD')}`)
    .replace(
      /(\d?)([⅐-⅞↉])/g,
      (_, whole: string, part: string) => `${whole && `${whole} `}${part.normalize('NFKD')}`,
    )
    .replaceAll('⁄', '/');

const unprintable = /[^\t\n\r -~¡-ÿ]/gu;
/** What only marks or joins other characters, and little pictures. */
const silent = /[\p{M}\p{Cc}\p{Cf}\p{Extended_Pictographic}\p{Emoji_Component}]/u;

const spell = (character: string): string => spellingOf.get(character) ?? (silent.test(character) ? '' : '?');

/**
 * Reduces a text to what the standard fonts of a PDF can print. A letter or digit that they lack keeps its plain
 * form ("Š" is "S", "₂" is "2", a narrow blank is a blank). What has none is a "?", so that nobody takes the rest
 * for the whole; only emojis go.
 */
export const toPdfSafeText = (text: string): string =>
  spellNumbers(text.normalize('NFC')).replace(
    unprintable,
    (character) => spellingOf.get(character) ?? character.normalize('NFKD').replace(unprintable, spell),
  );
