import { field, press } from '../filling_in';
import { enter, expect, loseAnswer, open, test, unlock, untilWritten } from '../tuvela';

test.describe.configure({ timeout: 120_000 });

test('a question outlives a reload, is asked once although its answer got lost, and is answered', async ({
  page,
}) => {
  await enter(page, 'paramedic');
  await open(page, '/oncology/assistant');
  await press(page, "Activer l'assistant");
  const question = field(page, /Posez votre question/);
  await press(page, /bilan d'extension/);
  await expect(question).toHaveValue(/bilan d'extension/);
  await question.fill("J'ai <b>mal</b> à la poitrine");
  await untilWritten(page, "J'ai <b>mal</b> à la poitrine");
  await page.reload();
  await unlock(page);
  await expect(question).toHaveValue("J'ai <b>mal</b> à la poitrine");

  await page.route('**/rpc/request_ai_assistance', loseAnswer, { times: 1 });
  await press(page, "Demander à l'assistant");
  await expect(page.getByText("L'assistant écrit…")).toBeVisible();
  await expect(question).toHaveValue('');
  // A read that fails in between ends nothing.
  await page.route('**/rest/v1/ai_requests*', (route) => route.abort(), { times: 2 });
  await expect(page.getByText(/^Signes d'alerte/)).toBeInViewport();
  await expect(page.getByText("J'ai <b>mal</b> à la poitrine")).toHaveCount(1);
  await press(page.getByRole('main'), 'Urgence : appeler maintenant');
  await expect(page).toHaveURL(/emergency$/);
  await page.goBack();
});
