import type { Page } from '@playwright/test';
import type { Sandbox } from '../../sandbox/server';
import { confirmAddress, decide, newDevice, newestMessage } from '../../sandbox/test_client';
import { choice, field, photographBeside, press, takePhoto } from '../filling_in';
import { anotherPhone, expect, loseAnswer, open, signIn, test, unlock, untilWritten } from '../tuvela';

// Whole registrations, one after the other, on a machine that does other things too.
test.describe.configure({ timeout: 180_000 });

const password = 'mbote-2030';
const stepOf = (page: Page, title: string) =>
  page.getByRole('heading', { name: new RegExp(`/ 5 : ${title}`) });

async function enterPerson(page: Page, lastName: string, firstName: string): Promise<void> {
  await field(page, 'Nom').fill(lastName);
  await field(page, 'Prénom').fill(firstName);
  await field(page, 'Jour').fill('7');
  await choice(page, 'Mois').selectOption('mai');
  await field(page, 'Année').fill('1990');
  await choice(page, 'Sexe à la naissance').selectOption('Féminin');
  await press(page, 'Suivant');
}

async function enterAddress(page: Page, email: string): Promise<void> {
  await field(page, 'Numéro de téléphone').fill('+243 81 234 56 78');
  await field(page, 'Adresse e-mail').fill(email);
  await choice(page, 'Province').selectOption('Kinshasa');
  await field(page, 'Adresse complète').fill('N° 12, avenue Kasa-Vubu');
  await press(page, 'Suivant');
}

async function enterContact(page: Page): Promise<void> {
  await field(page, 'Nom complet').fill('Kabeya Jean');
  await choice(page, 'Lien avec vous').selectOption('Père');
  await field(page, 'Téléphone de la personne à contacter').fill('0998877665');
  await press(page, 'Suivant');
}

async function enterDocument(page: Page): Promise<void> {
  await field(page, 'Numéro de la pièce').fill('op-1234');
  await page.getByRole('button', { name: 'Recto de la pièce' }).click();
  await takePhoto(page, () => press(page, 'Prendre une photo'));
  await expect(page.getByRole('button', { name: /^Recto.*Photo ajoutée/ })).toBeVisible();
  await press(page, 'Suivant');
}

async function createAccount(page: Page, chosen = password): Promise<void> {
  await field(page, 'Mot de passe').fill(chosen);
  await field(page, 'Confirmer le mot de passe').fill(chosen);
  await page.getByRole('checkbox').check();
  await press(page, 'Créer un compte');
}

const offline = 'Connexion impossible. Vérifiez votre réseau puis réessayez.';

const email = 'aline@tuvela.test';

async function signUp(
  page: Page,
  addDocument = () => press(page, 'Suivant'),
  meetFailure = async () => {},
): Promise<void> {
  await open(page, '/sign-up/form?kind=PATIENT');
  await enterPerson(page, 'Mbuyi', 'Aline');
  await enterAddress(page, email);
  await enterContact(page);
  await addDocument();
  await createAccount(page);
  await meetFailure();
  await expect(page.getByText(email)).toBeVisible();
}

async function signOut(page: Page): Promise<void> {
  await press(page, 'Se déconnecter');
  await expect(page.getByRole('button', { name: 'Commencer' })).toBeVisible();
}

async function openMailedLink(page: Page, sandbox: Sandbox): Promise<void> {
  await page.goto((await newestMessage(sandbox)).link);
}

/** As mails of the service's own lead there: it opens the link, and the application gets a code. */
async function openMailedLinkByService(page: Page, sandbox: Sandbox): Promise<void> {
  const token = new URL((await newestMessage(sandbox)).link).searchParams.get('token_hash');
  await page.goto(`/backend/auth/v1/verify?token=${token}&type=signup`);
}

test('a patient registers, across a reload, a closed browser and a mail', async ({
  page,
  context,
  sandbox,
}) => {
  await open(page, '/');
  await press(page, 'Commencer');
  await press(page, "S'inscrire");
  await page.getByRole('button', { name: /^Patient/ }).click();
  await page.getByRole('button', { name: 'Ajouter une photo' }).last().click();
  await takePhoto(page, () => press(page, 'Choisir dans la galerie'));
  await expect(page.getByRole('button', { name: 'Changer la photo' })).toBeVisible();
  await enterPerson(page, 'mbuyi', 'marie-claire');
  await enterAddress(page, 'marie@example.cd');

  // The phone needed the memory for something else.
  await expect(stepOf(page, 'Personne à contacter')).toBeFocused();
  await field(page, 'Nom complet').fill('Kabeya');
  await untilWritten(page, 'marie@example.cd', 'Kabeya');
  await page.reload();
  await expect(stepOf(page, 'Personne à contacter')).toBeVisible();
  await page.goBack();
  await expect(field(page, 'Numéro de téléphone')).toHaveValue('812345678');
  await page.goBack();
  await expect(field(page, 'Nom')).toHaveValue('MBUYI');
  await press(page, 'Suivant');
  await press(page, 'Suivant');
  await enterContact(page);
  await enterDocument(page);
  await createAccount(page);
  await expect(page.getByText('marie@example.cd')).toBeVisible();
  await page.close();

  const later = await context.newPage();
  await openMailedLink(later, sandbox);
  await unlock(later);
  await expect(stepOf(later, 'Vérification')).toBeVisible();
  expect(new URL(later.url()).search).toBe('');
  await expect(later.getByText('Marie-Claire')).toBeVisible();
  await expect(later.getByText('Kinshasa', { exact: true })).toBeVisible();
  await press(later, "Terminer l'inscription");
  await expect(later.getByRole('heading', { name: 'Statut : En vérification' })).toBeVisible();

  await decide(sandbox, 'correct_identity', 'marie@example.cd');
  await press(later, 'Actualiser');
  await expect(later.getByRole('heading', { name: 'Statut : Pièces à corriger' })).toBeVisible();
  await press(later, "Ajouter ma pièce d'identité");
  await field(later, 'Numéro de la pièce').fill('op-1235');
  await photographBeside(later, 'Photo du recto');
  await press(later, 'Envoyer');
  await expect(later.getByRole('heading', { name: 'Statut : En vérification' })).toBeVisible();
  await expect(later.getByText('Pièce envoyée. Elle va être examinée par notre équipe.')).toBeVisible();

  // She comes back to the application to see whether there is news.
  await decide(sandbox, 'verify_identity', 'marie@example.cd');
  await later.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(later.getByText('Votre identité a été vérifiée.')).toBeVisible();
  // The first thing she is asked at home is who her doctor is.
  await expect(later.getByRole('heading', { name: 'Ajouter un médecin' })).toBeVisible();
  await later.goBack();
  await later.getByRole('button', { name: 'Profil' }).click();
});

test('what the network swallows at the end is neither asked twice nor created twice', async ({
  page,
  sandbox,
}) => {
  await page.route('**/auth/v1/signup*', loseAnswer, { times: 1 });
  await signUp(
    page,
    () => enterDocument(page),
    async () => {
      await expect(page.getByRole('alert')).toHaveText(offline);
      await press(page, 'Créer un compte');
    },
  );
  await openMailedLink(page, sandbox);
  await unlock(page);

  let isCut = true;
  await page.route('**/storage/v1/object/**', (route) => (isCut ? route.abort() : route.continue()));
  await page.route('**/rpc/create_patient_profile_v2', loseAnswer, { times: 1 });
  await press(page, "Terminer l'inscription");
  await expect(page.getByRole('alert')).toHaveText(offline);
  await press(page, "Terminer l'inscription");
  await expect(page.getByRole('heading', { name: 'Statut : Non soumis' })).toBeVisible();

  await expect(page.getByText('Le réseau a manqué à la fin de votre inscription.')).toBeVisible();
  await press(page, "Ajouter ma pièce d'identité");
  await expect(field(page, 'Numéro de la pièce')).toHaveValue('OP-1234');
  await expect(page.getByRole('img', { name: 'Photo ajoutée' })).toBeVisible();
  await press(page, 'Retour');

  isCut = false;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.getByRole('heading', { name: 'Statut : En vérification' })).toBeVisible();
});

test('a second person on the same phone sees nothing of the first', async ({ page, sandbox }) => {
  await open(page, '/sign-up/form?kind=PATIENT');
  await field(page, 'Nom').fill('ILUNGA');
  await untilWritten(page, 'ILUNGA');
  await press(page, 'Changer');
  await press(page, 'Quitter');
  await page.getByRole('button', { name: /^Patient/ }).click();
  await expect(field(page, 'Nom')).toHaveValue('');

  await signUp(page);
  await openMailedLinkByService(page, sandbox);
  await unlock(page);
  await expect(stepOf(page, 'Vérification')).toBeVisible();
  await signOut(page);

  const data = { account_kind: 'PATIENT', last_name: 'NGOY', first_name: 'Blandine' };
  await newDevice(sandbox).auth.signUp({ email: 'blandine@tuvela.test', password, options: { data } });
  await confirmAddress(sandbox);
  await signIn(page, 'blandine', password);
  await unlock(page);
  await expect(field(page, 'Nom')).toHaveValue('NGOY');
  await expect(page.getByText("restées sur l'autre téléphone")).toBeVisible();
  await enterPerson(page, 'Ngoy', 'Blandine');
  await expect(field(page, 'Adresse complète')).toHaveValue('');
  await signOut(page);

  await signIn(page, 'aline', password);
  await unlock(page);
  await expect(stepOf(page, 'Vérification')).toBeVisible();
  await expect(page.getByText('N° 12, avenue Kasa-Vubu')).toBeVisible();
});

test('two people sign up on one phone, and each finds what she has filled in', async ({ page, sandbox }) => {
  await signUp(page, () => enterDocument(page));
  const { link } = await newestMessage(sandbox);
  await open(page, '/sign-up/form?kind=PATIENT');
  await enterPerson(page, 'Ngoy', 'Blandine');
  await enterAddress(page, 'blandine@tuvela.test');
  await enterContact(page);
  await press(page, 'Suivant');
  await createAccount(page);
  await expect(page.getByText('blandine@tuvela.test')).toBeVisible();

  // Somebody wants them to write into his account, and has sent them his own link.
  await newDevice(sandbox).auth.signUp({ email: 'stranger@tuvela.test', password });
  await openMailedLink(page, sandbox);
  await expect(page.getByText('Votre adresse e-mail est confirmée.')).toBeVisible();

  await page.goto(link);
  await unlock(page);
  await expect(stepOf(page, 'Vérification')).toBeVisible();
  await expect(page.getByText('Aline', { exact: true })).toBeVisible();
  await press(page, "Terminer l'inscription");
  // The photo of her document is still there as well, and has been sent.
  await expect(page.getByRole('heading', { name: 'Statut : En vérification' })).toBeVisible();
});

test('a mistyped address is corrected, and a link opened elsewhere, or twice, says how to go on', async ({
  page,
  browser,
  sandbox,
}) => {
  await signUp(page);
  const { link: misdirected } = await newestMessage(sandbox);
  await press(page, "Renvoyer l'e-mail");
  await expect(page.getByText(/^Un e-mail vient de partir/)).toBeVisible();
  // She sees only once she can't sign in that it went to somebody else.
  await press(page, 'Se connecter');
  await field(page, 'Mot de passe').fill(password);
  await press(page, 'Se connecter');
  await press(page, "Corriger l'adresse");
  await expect(page.getByText(/^Nous vous avons envoyé un e-mail/)).toBeVisible();
  const rightAddress = 'aline.mbuyi@tuvela.test';
  await press(page, "Corriger l'adresse");
  const correction = page.getByRole('dialog');
  await field(correction, 'Adresse e-mail').fill(rightAddress);
  await field(correction, 'Mot de passe').fill('something-else-1');
  await press(page, "Envoyer l'e-mail");
  await expect(page.getByRole('alert')).toHaveText('Adresse e-mail ou mot de passe incorrect.');
  await field(correction, 'Mot de passe').fill(password);
  await press(page, "Envoyer l'e-mail");
  await expect(page.getByText(rightAddress)).toBeVisible();

  const elsewhere = await anotherPhone(browser, sandbox);
  const other = await elsewhere.newPage();
  await openMailedLink(other, sandbox);
  await expect(other.getByText('Votre adresse e-mail est confirmée.')).toBeVisible();
  expect(new URL(other.url()).search).toBe('');
  await openMailedLink(other, sandbox);
  await expect(other.getByText('Ce lien a expiré ou a déjà servi.')).toBeVisible();
  await elsewhere.close();

  // Whoever got the first mail sends her the link, and waits for what she writes into that account.
  const tab = await page.context().newPage();
  await tab.goto(misdirected);
  await expect(tab.getByText('Votre adresse e-mail est confirmée.')).toBeVisible();
  await tab.close();

  await press(page, 'Se connecter');
  await expect(field(page, 'Adresse e-mail')).toHaveValue(rightAddress);
  await field(page, 'Mot de passe').fill(password);
  await press(page, 'Se connecter');
  await unlock(page);
  await expect(stepOf(page, 'Vérification')).toBeVisible();
});

test('who signs up again with another password learns that the first one counts', async ({
  page,
  sandbox,
}) => {
  await page.route('**/auth/v1/signup*', loseAnswer, { times: 1 });
  await signUp(page, undefined, async () => {
    await expect(page.getByRole('alert')).toHaveText(offline);
    await createAccount(page, 'something-else-1');
  });
  await expect(page.getByText('le premier mot de passe qui compte')).toBeVisible();

  await page.goBack();
  await expect(field(page, 'Adresse e-mail')).toHaveValue(email);
  await openMailedLink(page, sandbox);
  await expect(page.getByText('Votre adresse e-mail est confirmée.')).toBeVisible();
  await signIn(page, 'aline', password);
  await unlock(page);
  await expect(stepOf(page, 'Vérification')).toBeVisible();
});

test('no link leads anybody into an account that a stranger has asked for with her address', async ({
  page,
  sandbox,
}) => {
  const options = { data: { account_kind: 'PATIENT' } };
  await newDevice(sandbox).auth.signUp({ email, password: 'something-else-1', options });
  await decide(sandbox, 'move_clock', 'days', { days: '0.1' });
  await signUp(page);
  await openMailedLinkByService(page, sandbox);
  await expect(page.getByText('Votre adresse e-mail est confirmée.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Mot de passe oublié ?' })).toBeVisible();
});

test('a photo for which the camera has taken the page is asked for again', async ({ page }) => {
  await open(page, '/sign-up/form?kind=PATIENT');
  await field(page, 'Nom').fill('ILUNGA');
  await untilWritten(page, 'ILUNGA');
  await page.getByRole('button', { name: 'Ajouter une photo' }).last().click();
  const camera = page.waitForEvent('filechooser');
  await press(page, 'Prendre une photo');
  await camera;
  await page.reload();
  await expect(page.getByText(/^Le téléphone a fermé Tuvela/)).toBeVisible();
  await expect(field(page, 'Nom')).toHaveValue('ILUNGA');
});

test('the first step is filled in with the keyboard alone, on the smallest screen', async ({
  page,
  context,
}) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await open(page, '/sign-up/form?kind=PATIENT');
  await expect(page.getByRole('heading', { name: 'Créer un compte' })).toBeFocused();
  for (let tab = 0; tab < 2; tab += 1) await page.keyboard.press('Tab');
  await expect(field(page, 'Nom')).toBeFocused();

  // A phone's keyboard composes the word before it hands it over.
  const keyboard = await context.newCDPSession(page);
  await keyboard.send('Input.imeSetComposition', { text: 'mbuyi', selectionStart: 5, selectionEnd: 5 });
  await expect(field(page, 'Nom')).toHaveCSS('text-transform', 'uppercase');
  await keyboard.send('Input.insertText', { text: 'mbuyi' });
  await expect(field(page, 'Nom')).toHaveValue('MBUYI');
  await page.keyboard.press('Home');
  await page.keyboard.type('wa ');
  await expect(field(page, 'Nom')).toHaveValue('WA MBUYI');

  await page.keyboard.press('Enter');
  await expect(field(page, 'Postnom')).toBeFocused();
  await page.keyboard.press('Enter');
  await page.keyboard.type('aline');
  await page.keyboard.press('Enter');
  await page.keyboard.type('7');
  await page.keyboard.press('Enter');
  await page.keyboard.type('mai');
  await page.keyboard.press('Tab');
  await page.keyboard.type('2019');
  await expect(page.getByText('Moins de 18 ans')).toBeVisible();
  await page.getByRole('button', { name: 'Suivant' }).press('Enter');
  await expect(field(page, 'Jour')).toBeFocused();
  await field(page, 'Année').press('ControlOrMeta+A');
  await page.keyboard.type('1990');
  await page.getByRole('button', { name: 'Suivant' }).press('Enter');
  await expect(choice(page, 'Sexe à la naissance')).toBeFocused();
  await page.keyboard.type('F');
  await page.getByRole('button', { name: 'Suivant' }).press('Enter');
  await expect(stepOf(page, 'Coordonnées et adresse')).toBeFocused();
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(320);
});
