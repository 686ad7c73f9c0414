import type { Page } from '@playwright/test';
import { trialPage } from '../trial_page';
import { test as base, expect, untilWritten } from '../tuvela';
import { questionTablesPlugin } from './question_tables_plugin';

const test = base.extend<object, { questions: string }>({
  questions: trialPage('e2e/form/questions_trial', questionTablesPlugin),
  appFolder: async ({ questions }, use) => use(questions),
});

/** Whatever somebody types on the page, but for what she only looks for. */
const typedFields = (page: Page) =>
  page.locator(
    'section[aria-label] :is(textarea, input:not([type=checkbox], [type=radio], [type=file], [type=range], [inputmode=search], [role=combobox]))',
  );

/** Each text by its dialog and label; a password and a code that was sent to her are marked. */
const readTexts = (page: Page) =>
  typedFields(page).evaluateAll((fields) =>
    (fields as HTMLInputElement[]).map((field) => ({
      place: `${field.closest('section[aria-label]')?.ariaLabel}: ${field.labels?.[0]?.textContent}`,
      text: field.value,
      kind: field.type === 'text' ? field.inputMode : field.type,
      isSecret: field.type === 'password' || field.autocomplete === 'one-time-code',
    })),
  );

const answers: Record<string, string> = { time: '08:15', tel: '991234567', email: 'elikya@exemple.cd' };
const numbers = ['numeric', 'decimal'];

test('what is typed in any dialog or page outlives a reload, also before there is an account', async ({
  page,
}) => {
  await page.goto('/');
  await typedFields(page).first().waitFor();
  // Each dialog asks as soon as it has read what the phone holds of it.
  await expect(page.locator('section[aria-label]:not(:has(form))')).toHaveCount(0);
  const asked = await readTexts(page);
  // A name comes first: typed last, it shows that everything before it has been written too.
  for (const [index, { kind }] of [...asked.entries()].reverse())
    await typedFields(page)
      .nth(index)
      .fill(answers[kind] ?? (numbers.includes(kind) ? '7' : index === 0 ? 'Furaha' : 'Elikya'));
  const typed = await readTexts(page);
  expect(typed.filter(({ text }) => text === '')).toEqual([]);
  await untilWritten(page, 'Furaha');
  await page.reload();
  // Secrets are the only ones that the phone doesn't keep.
  const kept = typed.map((field) => (field.isSecret ? { ...field, text: '' } : field));
  await expect.poll(() => readTexts(page), { timeout: 30_000 }).toEqual(kept);
});
