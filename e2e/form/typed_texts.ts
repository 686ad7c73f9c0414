import type { Locator, Page } from '@playwright/test';
import { untilWritten } from '../tuvela';

/** Whatever somebody types there, but for what she only looks for. */
export const typedFields = (part: Page | Locator) =>
  part.locator(
    ':is(textarea, input:not([type=checkbox], [type=radio], [type=file], [type=range], [type=search], [inputmode=search], [role=combobox], [readonly], :disabled))',
  );

/** Each text by its place and label; a password and a code that was sent to her are marked. */
export const readTexts = (fields: Locator) =>
  fields.evaluateAll((found) =>
    (found as HTMLInputElement[]).map((field) => ({
      place: `${field.closest('section[aria-label]')?.ariaLabel}: ${field.labels?.[0]?.textContent}`,
      text: field.value,
      kind: field.type === 'text' ? field.inputMode : field.type,
      isSecret: field.type === 'password' || field.autocomplete === 'one-time-code',
    })),
  );

export type TypedText = Awaited<ReturnType<typeof readTexts>>[number];

const answers: Record<string, string> = {
  time: '08:15',
  tel: '991234567',
  email: 'elikya@exemple.cd',
  numeric: '7',
  decimal: '7',
};

/** No other field holds the same: what is waited for was typed last. */
const lastDecimal = '7,25';
let timesTyped = 0;
const newText = () => `Furaha ${String.fromCharCode(65 + (timesTyped++ % 26)).repeat(2)}`;

/**
 * Types into every field, and waits until the phone has written the last one: it writes them in the order of typing.
 * Answers what stands there then.
 */
export async function typeEverywhere(page: Page, fields: Locator): Promise<TypedText[]> {
  const asked = await readTexts(fields);
  const last = Math.max(
    asked.findIndex(({ kind }) => !answers[kind]),
    0,
  );
  // Held by hand: looking for each among hundreds takes longer than typing.
  const held = await fields.elementHandles();
  for (const [index, { kind }] of asked.entries())
    if (index !== last) await held[index]?.fill(answers[kind] ?? 'Elikya');
  const kind = asked[last]?.kind ?? '';
  const text = kind === 'decimal' ? lastDecimal : (answers[kind] ?? newText());
  await fields.nth(last).fill(text);
  await untilWritten(page, text);
  // Own words for a list become one of its entries once their field is left.
  await fields.nth(last).blur();
  return readTexts(fields);
}

/** What the phone gives back: everything but the secrets. */
export const withoutSecrets = (typed: TypedText[]): TypedText[] =>
  typed.map((field) => (field.isSecret ? { ...field, text: '' } : field));
