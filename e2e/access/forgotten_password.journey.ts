import { totpCode } from '../../sandbox/engine/auth/totp';
import { decide, newDevice, newestMessage } from '../../sandbox/test_client';
import { field, fill, press } from '../filling_in';
import { anotherPhone, enter, expect, signIn, test, unlock } from '../tuvela';

const password = 'mbote-2030';
const chosen = { 'Mot de passe': password, 'Confirmer le mot de passe': password };

test('a forgotten password is replaced by a link, also on a phone where somebody else is signed in', async ({
  page,
  browser,
  sandbox,
}) => {
  await signIn(page, 'patient', 'not-the-password');
  await press(page, 'Mot de passe oublié ?');
  await expect(field(page, 'Adresse e-mail')).toHaveValue('patient@tuvela.test');
  await press(page, 'Recevoir le lien');
  const sent = page.getByText(/^Si un compte existe avec l'adresse .*, un e-mail y arrive/);
  await expect(sent).toBeVisible();
  // The backend refuses a second mail so soon, but only to who has an account.
  await press(page, "Renvoyer l'e-mail");
  await expect(sent).toBeVisible();
  await fill(page, { 'Adresse e-mail': 'nobody@tuvela.test' });
  await press(page, "Renvoyer l'e-mail");
  await expect(sent).toContainText('nobody@tuvela.test');
  const { to, link } = await newestMessage(sandbox);
  expect(to).toBe('patient@tuvela.test');

  const elsewhere = await anotherPhone(browser, sandbox);
  const other = await elsewhere.newPage();
  await enter(other, 'nurse');
  await other.goto(link);
  await expect(other.getByRole('heading', { name: 'Nouveau mot de passe' })).toBeFocused();
  // Nothing else opens with the link, and the page may load again.
  await other.evaluate(() => location.assign('#/profile'));
  await fill(other, chosen);
  await other.reload();
  await fill(other, chosen);
  await other.route(
    '**/auth/v1/user',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await press(other, 'Enregistrer le mot de passe');
  await expect(other.getByRole('alert')).toContainText('Connexion impossible.');
  await press(other, 'Enregistrer le mot de passe');
  await expect(other.getByText('Votre nouveau mot de passe est enregistré. Mais ce téléphone')).toBeVisible();
  await unlock(other);
  await expect(other.getByRole('navigation')).toBeVisible();
  await other.goto(link);
  await expect(other.getByRole('alert')).toHaveText(
    'Ce lien a expiré ou a déjà servi. Demandez-en un autre.',
  );
  await elsewhere.close();

  await signIn(page, 'patient', password);
  await unlock(page);
  await expect(page.getByRole('navigation')).toBeVisible();
});

test('who has lost her password on her own phone signs in anew, with her second factor', async ({
  page,
  sandbox,
}) => {
  const { auth, signIn: signInThere } = newDevice(sandbox);
  await signInThere('doctor@tuvela.test');
  const { data: factor } = await auth.mfa.enroll({ factorType: 'totp' });
  if (factor?.type !== 'totp') throw new Error('No factor');
  const code = () => totpCode(factor.totp.secret, Date.now());
  await auth.mfa.challengeAndVerify({ factorId: factor.id, code: code() });

  await enter(page, 'doctor');
  await auth.resetPasswordForEmail('doctor@tuvela.test');
  await page.goto((await newestMessage(sandbox)).link);
  await fill(page, { ...chosen, 'Code à 6 chiffres': '000000' });
  await press(page, 'Enregistrer le mot de passe');
  await expect(page.getByText('Code incorrect ou expiré.')).toBeVisible();
  await fill(page, { 'Code à 6 chiffres': code() });
  await press(page, 'Enregistrer le mot de passe');
  await expect(page.getByText('Votre nouveau mot de passe est enregistré.')).toBeVisible();
  await expect(field(page, 'Adresse e-mail')).toHaveValue('doctor@tuvela.test');
  await field(page, 'Mot de passe').fill(password);
  await press(page, 'Se connecter');
  await unlock(page);
  await expect(page.getByRole('navigation')).toBeVisible();
});

test('a professional whose phone was stolen gets back in once support has taken it off her account', async ({
  page,
  sandbox,
}) => {
  const askForLink = async () => {
    await newDevice(sandbox).auth.resetPasswordForEmail('florence@tuvela.test');
    await page.goto((await newestMessage(sandbox)).link);
    await fill(page, chosen);
  };
  await askForLink();
  await expect(page.getByRole('link', { name: /^Appeler Tuvela/ })).toBeVisible();
  await decide(sandbox, 'remove_authenticator', 'florence@tuvela.test');
  await decide(sandbox, 'move_clock', 'days', { days: '0.1' });
  await askForLink();
  await press(page, 'Enregistrer le mot de passe');
  await expect(page.getByText('Votre nouveau mot de passe est enregistré.')).toBeVisible();
});

test('a link that was given up opens nothing to whoever finds it in the history', async ({
  page,
  sandbox,
}) => {
  const used = page.getByText('Ce lien a expiré ou a déjà servi. Demandez-en un autre.');
  await newDevice(sandbox).auth.resetPasswordForEmail('patient@tuvela.test');
  const { link } = await newestMessage(sandbox);
  await page.goto(link);
  await expect(field(page, 'Confirmer le mot de passe')).toBeVisible();
  await press(page, 'Annuler');
  await expect(page.getByRole('button', { name: 'Se connecter' })).toBeVisible();
  await page.goto(link);
  await expect(used).toBeVisible();

  // On a slow line it opens only after she has given it up.
  await newDevice(sandbox).auth.resetPasswordForEmail('nurse@tuvela.test');
  const { link: slow } = await newestMessage(sandbox);
  let answer = () => {};
  const isGivenUp = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route('**/auth/v1/verify', async (route) => {
    const response = await route.fetch();
    await isGivenUp;
    await route.fulfill({ response });
  });
  await page.goto(slow);
  await press(page, 'Annuler');
  await expect(page.getByRole('button', { name: 'Se connecter' })).toBeVisible();
  const answered = page.waitForResponse('**/auth/v1/verify');
  answer();
  await (await answered).finished();
  await page.goto(slow);
  await expect(used).toBeVisible();
});
