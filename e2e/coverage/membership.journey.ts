import { shownCode } from '../../sandbox/test_client';
import { button, choice, field, fill, itemCard, press } from '../filling_in';
import {
  anotherPhone,
  enter,
  expect,
  loseAnswer,
  open,
  signIn,
  test,
  unlock,
  untilOpensOffline,
  untilWritten,
} from '../tuvela';

test('a plan is published, found, joined once and activated, and its card opens in flight mode', async ({
  browser,
  context,
  page: member,
  sandbox,
}) => {
  test.slow();
  const insurer = await (await anotherPhone(browser, sandbox)).newPage();
  await enter(insurer, 'insurance');
  await open(insurer, '/insurer');
  await press(insurer, 'Nouvelle offre');
  await fill(insurer, { "Nom de l'offre": 'Formule marché', 'Prime (USD)': '19,99' });
  await press(insurer, "Publier l'offre");
  await expect(insurer.getByText('Indiquez le nom, la prime et au moins une garantie.')).toBeInViewport();
  await insurer.getByRole('checkbox', { name: 'Laboratoire' }).check();
  const share = field(insurer, 'Laboratoire : part couverte');
  await share.fill('180');
  await press(insurer, "Publier l'offre");
  await expect(insurer.getByText('Indiquez une part entre 0 et 100.')).toBeVisible();
  await share.fill('62,5');
  await untilWritten(insurer, 'Formule marché', '62,5');
  await insurer.reload();
  await unlock(insurer);
  await press(insurer, 'Nouvelle offre');
  await press(insurer, "Publier l'offre");
  await insurer.getByRole('tab', { name: 'Mes offres' }).click();
  await expect(insurer.getByRole('switch', { name: 'Formule marché' })).toBeChecked();
  await expect(insurer.getByText('19,99 USD / mois')).toBeVisible();

  await enter(member, 'midwife');
  await open(member, '/insurance');
  await press(member, "M'inscrire à une mutuelle ou assurance");
  await field(member, 'Rechercher un assureur ou une mutuelle').fill(' TOSALI ');
  await press(member, /^Mutuelle Tosalisana.*3 offres/);
  const plan = itemCard(member, 'Formule marché');
  await expect(plan).toContainText('63 %');
  await plan.getByRole('button', { name: 'Souscrire' }).click();
  const subscribe = member.getByRole('dialog').getByRole('button', { name: 'Souscrire' });
  await subscribe.click();
  await field(member, 'Profession').fill('Sage-femme');
  await member.route('**/rpc/subscribe_insurance_offer_form', loseAnswer, { times: 1 });
  await subscribe.click();
  await expect(member.getByRole('alert')).toContainText('Connexion impossible');
  await subscribe.click();
  await expect(member.getByText(/Votre numéro d'adhérent\s: \d{8}\./)).toBeVisible();
  await press(member, 'Continuer');
  await expect(member.getByText("En attente d'activation par l'assureur (première prime)")).toHaveCount(1);

  await insurer.getByRole('tab', { name: 'Adhésions' }).click();
  const request = itemCard(insurer, /^Ntumba/).filter({ hasText: 'Formule marché' });
  await expect(request).toHaveCount(1);
  await expect(request).toContainText('Sage-femme');
  await request.getByRole('button', { name: "Activer l'adhésion" }).click();
  await expect(request.getByText('Active', { exact: true })).toBeVisible();

  await press(member, 'Mes cartes et ma couverture');
  const card = member.getByRole('article', { name: 'Mutuelle Tosalisana' }).first();
  const code = card.getByRole('img', { name: 'Code QR de la carte de couverture' });
  await expect(code).toBeVisible();
  await untilOpensOffline(member);
  await context.setOffline(true);
  await member.reload();
  await unlock(member);
  await expect(code).toBeVisible();
  await expect(member.getByText('Hors ligne', { exact: true })).toBeVisible();
  await context.setOffline(false);

  await open(member, '/records');
  const insurance = member.getByRole('region', { name: 'Assurance / mutuelle de santé' });
  await expect(insurance).toContainText('Mutuelle Tosalisana');
  await expect(insurance).toContainText('Couverture active');
});

test('somebody who is covered already answers, links and declares, and asks her mutual a question', async ({
  page,
}) => {
  test.slow();
  await enter(page, 'patient');
  // Where the notice of an answer leads.
  await open(page, '/insurance?first=claims');
  await expect(page.getByText('Antibiotiques de Nathan')).toBeInViewport();
  const proposal = itemCard(page, 'Assurances Lobiko');
  await proposal.getByRole('button', { name: 'Accepter' }).click();
  await expect(proposal).toContainText("En attente d'activation");
  await proposal.getByRole('button', { name: 'Annuler ma demande' }).click();
  await expect(proposal).toContainText('Terminée ou suspendue');

  const dialog = page.getByRole('dialog');
  await press(page, "J'ai déjà une mutuelle ou assurance");
  await press(page, /^Mon organisme est sur Tuvela/);
  const send = dialog.getByRole('button', { name: "Envoyer à l'organisme" });
  await choice(page, 'Organisme').selectOption('Mutuelle Tosalisana');
  await field(page, "Numéro d'adhérent").fill('T4');
  await expect(send).toBeDisabled();
  await field(page, "Numéro d'adhérent").fill('T417');
  await send.click();
  await expect(dialog.getByRole('alert')).toHaveText('Vous avez déjà souscrit à cette offre.');
  await choice(page, 'Organisme').selectOption('Assurances Mokili');
  await page.route('**/rpc/link_existing_insurance', loseAnswer, { times: 1 });
  await send.click();
  await expect(dialog.getByRole('alert')).toContainText('Connexion impossible');
  await send.click();
  await expect(page.getByText('N° adhérent : T417')).toHaveCount(1);

  await press(page, 'Renseigner une couverture');
  await field(page, "Nom de l'organisme").fill('Mutuelle du marché');
  await dialog.getByRole('button', { name: 'Enregistrer' }).click();
  const declared = page.getByText('Mutuelle du marché');
  await expect(declared).toBeVisible();
  await page.getByRole('button', { name: 'Retirer' }).last().click();
  await expect(declared).toBeHidden();

  await press(page, 'Mes cartes et ma couverture');
  const card = page.getByRole('article', { name: 'Mutuelle Tosalisana' });
  await card.getByRole('button', { name: 'Établissements partenaires' }).click();
  await expect(dialog.getByText('Hôpital Elikya')).toBeVisible();
  await dialog.getByRole('button', { name: 'Fermer' }).click();
  await card.getByText('Garanties et plafonds').click();
  await expect(card.getByText(/^Consommé \d+\.\d\d \/ 200\.00$/)).toBeVisible();
  await card.getByRole('button', { name: 'Réclamation' }).click();
  await dialog.getByRole('button', { name: 'Envoyer' }).click();
  await expect(dialog.getByRole('alert')).toHaveText("Écrivez l'objet et votre message.");
  await fill(page, { Objet: 'Carte perdue', Message: 'Comment en avoir une autre ?' });
  await dialog.getByRole('button', { name: 'Envoyer' }).click();
  await card.getByText('Réclamations (2)').click();
  await expect(card.getByText('Carte perdue • OPEN')).toBeVisible();
});

test('an insurer who signed in with her password alone gives her code, and goes on where she was', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'insurance');
  await unlock(page);
  await page.getByRole('navigation').waitFor();
  await open(page, '/insurer');
  await page.getByRole('tab', { name: 'Mes offres' }).click();
  const plan = page.getByRole('switch', { name: 'Formule solo' });
  await plan.click();
  await expect(page.getByRole('status').getByText(/^Pour publier une offre/)).toBeVisible();
  await expect(plan).toBeChecked();
  await open(page, '/coverage');
  await expect(page.getByRole('alert')).toContainText(/la double authentification doit être activée/);
  await press(page.getByRole('tabpanel'), 'Confirmer ma connexion');
  await fill(page, { 'Code à 6 chiffres': await shownCode(sandbox, 'insurance') });
  await press(page, 'Vérifier');
  await expect(page.getByRole('radio', { name: /^Toutes/ })).toBeVisible();
  await expect(button(page, 'Confirmer ma connexion')).toHaveCount(0);
  // Whoever is quicker than the answers to the form waits for them before she decides.
  let answer = () => {};
  const line = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/rpc/insurer_enrollments', async (route) => {
    await line;
    await route.continue();
  });
  await page.reload();
  await unlock(page);
  await press(page, /TOS-2017-0093/);
  answer();
  await expect(page.getByRole('dialog')).toContainText('Se déclare déjà adhérent : vérifiez le numéro');
});
