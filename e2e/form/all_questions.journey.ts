import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { newDevice } from '../../sandbox/test_client';
import { trialPage } from '../trial_page';
import { enter, expect, open, test, unlock } from '../tuvela';
import { fieldsOfTables, neverKept, ownForms } from './own_forms';
import { questionTablesPlugin } from './question_tables_plugin';
import { readTexts, typedFields, typeEverywhere, withoutSecrets } from './typed_texts';

const questionTest = test.extend<object, { questions: string }>({
  questions: trialPage('e2e/form/questions_trial', questionTablesPlugin),
  appFolder: async ({ questions }, use) => use(questions),
});

questionTest(
  'what any table of questions asks outlives a reload, also before there is an account',
  async ({ page }) => {
    questionTest.slow();
    const fields = typedFields(page.locator('section[aria-label]'));
    await page.goto('/');
    await fields.first().waitFor();
    // Each dialog asks as soon as it has read what the phone holds of it.
    await expect(page.locator('section[aria-label]:not(:has(form))')).toHaveCount(0);
    const typed = await typeEverywhere(page, fields);
    // Own words for a list have become one of its entries.
    const added = typed.filter(({ text }) => text === '').length;
    const entries = page.getByRole('checkbox', { name: 'Elikya', checked: true });
    await expect(entries).toHaveCount(added);
    await page.reload();
    await expect.poll(() => readTexts(fields), { timeout: 30_000 }).toEqual(withoutSecrets(typed));
    await expect(entries).toHaveCount(added);
  },
);

const drawsFields = /<(FormItems|TextField|PhoneField|DecimalInputField|DateField|TimeField|textarea)\b/;
/** The views of single questions write into the form that asks them. */
const isQuestion = (source: string) => source.includes('useFormField(') && !source.includes('<FormItems');

test('every file that draws fields of its own is listed', () => {
  const listed = [
    ...Object.values(ownForms).flatMap((forms) => forms.flatMap(({ files }) => files)),
    ...fieldsOfTables,
    ...neverKept,
  ];
  const unlisted = readdirSync('src/features', { recursive: true, encoding: 'utf8' }).filter((file) => {
    if (!file.endsWith('.tsx') || listed.includes(file.replace('.tsx', ''))) return false;
    const source = readFileSync(`src/features/${file}`, 'utf8');
    return drawsFields.test(source) && !isQuestion(source);
  });
  expect(unlisted, 'e2e/form/own_forms.ts says how they are opened').toEqual([]);
});

async function raiseEmergency(sandbox: Sandbox): Promise<void> {
  const phone = newDevice(sandbox);
  await phone.signIn('patient@tuvela.test');
  await phone.call('trigger_emergency', {
    p_client_event_id: crypto.randomUUID(),
    p_category: 'MEDICAL',
    p_description: null,
    p_share_location: false,
    p_lat: null,
    p_lon: null,
    p_for_self: true,
  });
}

async function pressAll(page: Page, buttons: string[]): Promise<void> {
  for (const words of buttons) {
    const name = new RegExp(words);
    const closed = page.locator('summary', { hasText: name });
    await page.getByRole('button', { name }).or(page.getByRole('tab', { name })).or(closed).first().click();
  }
}

for (const [account, forms] of Object.entries(ownForms)) {
  test(`what a ${account} types elsewhere outlives a reload`, async ({ page, sandbox }) => {
    test.slow();
    if (account === 'doctor') await raiseEmergency(sandbox);
    if (account !== 'visitor') await enter(page, account);
    for (const { at, presses = [], pressesAgain = presses } of forms) {
      const fields = typedFields(page).filter({ visible: true });
      await test.step([at, ...presses].join(' > '), async () => {
        await open(page, at);
        await pressAll(page, presses);
        await fields.first().waitFor();
        const typed = await typeEverywhere(page, fields);
        await page.reload();
        if (account !== 'visitor') await unlock(page);
        await pressAll(page, pressesAgain);
        await expect.poll(() => readTexts(fields)).toEqual(withoutSecrets(typed));
      });
    }
  });
}
