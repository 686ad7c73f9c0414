import type { Page } from '@playwright/test';
import { expect, open, signIn, test, unlock } from '../tuvela';
import { readStoredFiles } from './stored_files';

const everything = ['notifications', 'microphone', 'camera', 'geolocation'];

test.describe('a phone that lets nothing through', () => {
  test.use({ permissions: [] });

  test('the checklist lets emergencies pass, and goes once everything is allowed', async ({
    page,
    context,
  }) => {
    const checklist = page.getByRole('heading', { name: 'Autorisations obligatoires' });
    const home = page.getByRole('navigation').getByText('Accueil');
    await signIn(page, 'patient');
    await unlock(page);
    await expect(checklist).toBeFocused();
    await expect(home).toBeHidden();

    await page.getByRole('button', { name: 'Urgence' }).click();
    await expect(page).toHaveURL(/#\/emergency$/);
    await expect(checklist).toBeHidden();
    await page.goBack();

    await page.getByRole('button', { name: 'Tout activer' }).click();
    const notifications = page.getByRole('region', { name: 'Notifications' });
    await expect(notifications.getByRole('status')).toContainText("Touchez l'icône à gauche de l'adresse");
    await context.grantPermissions(everything);
    await expect(home).toBeVisible();
    await expect(checklist).toBeHidden();
  });
});

test('a phone that stops applications is asked about once', async ({ page }) => {
  const setup = JSON.stringify({ battery: false, manufacturer: 'tecno' });
  await open(page, '/sign-in');
  await page.evaluate((phone) => localStorage.setItem('tuvela.simulated_phone', phone), setup);
  await signIn(page, 'patient');
  await unlock(page);
  const turnOn = page.getByRole('button', { name: 'Tout activer' });
  await turnOn.click();
  await expect(page.getByRole('region', { name: 'Fonctionnement en arrière-plan' })).toContainText('Activé');
  await turnOn.click();
  await page.getByRole('checkbox', { name: "C'est activé pour Tuvela" }).click();
  await expect(page.getByRole('navigation')).toBeVisible();

  await page.reload();
  await unlock(page);
  await expect(page.getByRole('navigation')).toBeVisible();
  await page.waitForLoadState('networkidle');
  await expect(page.getByRole('heading', { name: 'Autorisations obligatoires' })).toBeHidden();
});

/** A JPEG that lies on its side, as phones store them: red on the left, and a note that its left is its top. */
async function photographUpright(page: Page): Promise<Buffer> {
  const stored = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 1200;
    canvas.height = 900;
    const context = canvas.getContext('2d');
    for (const [colour, left] of [
      ['red', 0],
      ['blue', 600],
    ] as const) {
      if (context) context.fillStyle = colour;
      context?.fillRect(left, 0, 600, 900);
    }
    return canvas.toDataURL('image/jpeg');
  });
  const jpeg = Buffer.from(stored.split(',')[1] ?? '', 'base64');
  const turnedRight = 6;
  const exif = Buffer.from([
    ...[0xff, 0xe1, 0, 34],
    ...Buffer.from('Exif\0\0MM\0*'),
    ...[0, 0, 0, 8, 0, 1],
    ...[0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, turnedRight, 0, 0],
    ...[0, 0, 0, 0],
  ]);
  return Buffer.concat([jpeg.subarray(0, 2), exif, jpeg.subarray(2)]);
}

test('a photo is kept upright, small, without its details, and encrypted', async ({ page }) => {
  await open(page, '/sign-up/form?kind=PATIENT');
  const photo = await photographUpright(page);
  await page.getByRole('button', { name: 'Ajouter une photo' }).first().click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choisir dans la galerie' }).click();
  await (await chooser).setFiles({ name: 'IMG_1.HEIC', mimeType: 'image/heic', buffer: photo });

  const shown = page.locator('img[src^="blob:"]');
  await expect(shown).toBeVisible();
  const kept = await shown.evaluate(async (picture: HTMLImageElement) => {
    const file = await (await fetch(picture.src)).blob();
    const canvas = new OffscreenCanvas(picture.naturalWidth, picture.naturalHeight);
    const context = canvas.getContext('2d');
    context?.drawImage(picture, 0, 0);
    const colourAt = (y: number) =>
      [...(context?.getImageData(300, y, 1, 1).data ?? [])].map((part) => part > 128);
    return {
      type: file.type,
      hasDetails: (await file.text()).includes('Exif'),
      size: [picture.naturalWidth, picture.naturalHeight],
      top: colourAt(10),
      bottom: colourAt(790),
    };
  });
  expect(kept).toEqual({
    type: 'image/jpeg',
    hasDetails: false,
    size: [600, 800],
    top: [true, false, false, true],
    bottom: [false, false, true, true],
  });
  const [stored] = await readStoredFiles(page);
  expect(stored?.length).toBeGreaterThan(1000);
  expect(stored).not.toContain('JFIF');
});

test('a file that is no picture says so', async ({ page }) => {
  await open(page, '/sign-up/form?kind=PATIENT');
  await page.getByRole('button', { name: 'Ajouter une photo' }).first().click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Prendre une photo' }).click();
  await (await chooser).setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('cut') });
  await expect(page.getByRole('status')).toHaveText(/^Cette photo n'a pas pu être lue\./);
});
