import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { enter, expect, open, test, unlock } from '../tuvela';

test('a notification leads to its page, and the bell counts one less', async ({ page }) => {
  await enter(page, 'patient');
  await page.getByRole('button', { name: 'Notifications, 3 non lues' }).click();
  await page.getByRole('button', { name: /téléconsultation est disponible.*Non lue/ }).click();
  await expect(page).toHaveURL(/#\/records\/consultations$/);
  await page.goBack();
  await expect(page.getByRole('button', { name: /téléconsultation est disponible/ })).not.toContainText(
    'Non lue',
  );
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Notifications, 2 non lues' })).toBeVisible();
  await page.getByRole('heading', { name: 'Activité récente' }).scrollIntoViewIfNeeded();
  await page
    .getByRole('button', { name: /^Nouveau message/ })
    .first()
    .click();
  await expect(page).toHaveURL(/#\/connect\/[\w-]+$/);
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Notifications, 1 non lue' })).toBeVisible();

  await open(page, '/notifications');
  await page.getByRole('button', { name: 'Tout marquer comme lu' }).click();
  await expect(page.getByText('Non lue')).toHaveCount(0);
  await page.getByRole('button', { name: 'Retour' }).click();
  await expect(page.getByRole('button', { name: 'Notifications', exact: true })).toBeVisible();
});

test('what has told of a message counts as read once its conversation is', async ({ page }) => {
  await enter(page, 'patient');
  await expect(page.getByRole('button', { name: 'Notifications, 3 non lues' })).toBeVisible();
  await open(page, `/connect/${seedConversationId('PATIENT DOCTOR')}`);
  await expect(page.getByText('Merci docteur !')).toBeVisible();
  await open(page, '/');
  await expect(page.getByRole('button', { name: 'Notifications, 2 non lues' })).toBeVisible();
});

test('older notifications come while scrolling, and wait for the network', async ({ page, context }) => {
  await enter(page, 'patient');
  await open(page, '/notifications');
  const rows = page.getByRole('button', { name: /\d\d:\d\d/ });
  await expect(rows.first()).toBeVisible();
  const newest = await rows.count();
  await context.setOffline(true);
  await rows.last().scrollIntoViewIfNeeded();
  await expect(page.getByRole('alert')).toHaveText(
    'Connexion impossible. Vérifiez votre réseau puis réessayez.',
  );
  await page.getByRole('button', { name: 'Réessayer' }).click();
  await expect(page.getByRole('button', { name: 'Réessayer' })).toBeEnabled();
  await expect(rows).toHaveCount(newest);

  await context.setOffline(false);
  await expect(page.getByText('Votre numéro de téléphone a été vérifié', { exact: false })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Afficher plus' })).toHaveCount(0);
});

test('a list that could not be read says so in English too, and can be read again', async ({ page }) => {
  await enter(page, 'doctor');
  await page.evaluate(() => localStorage.setItem('tuvela.locale', 'en'));
  let isBroken = true;
  await page.route('**/rest/v1/notifications?*', (route) => (isBroken ? route.abort() : route.fallback()));
  await open(page, '/notifications');
  await expect(page.getByRole('alert')).toBeVisible();
  await page.reload();
  await unlock(page);
  await expect(page.getByRole('alert')).toHaveText('Unable to connect. Check your network and try again.');
  await expect(page.getByText('No notifications.')).toHaveCount(0);
  isBroken = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('A patient asks for an appointment: please answer.')).toBeVisible();
});
