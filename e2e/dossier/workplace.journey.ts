import { signedInDevice } from '../../sandbox/test_client';
import { field, press } from '../filling_in';
import { enter, expect, open, test, unlock, untilWritten } from '../tuvela';

test('a workplace that is not listed is declared in her own words, and is not lost by a slip', async ({
  page,
  sandbox,
}) => {
  await enter(page, 'nurse');
  await open(page, '/application');
  await press(page, /^Spécialités, formation/);
  await press(page, /^(Ajouter un autre|Choisir mon) établissement$/);
  await field(page, "Nom de l'établissement (2 lettres au moins)").fill('Clinique Mapendo');
  await expect(page.getByText('Aucun résultat.')).toBeVisible();
  await press(page, /ne figure pas dans la liste$/);
  await field(page, "Nom de l'établissement").fill('Clinique Mapendo');
  await page.goBack();
  await press(page, 'Rester');
  await press(page, 'Ajouter');
  await expect(page.getByText('Clinique Mapendo')).toBeVisible();

  // A facility that she confirms before she goes on isn't lost with what she had typed by then.
  const manager = await signedInDevice(sandbox, 'midwife');
  const p_org = (await manager.call('my_managed_facilities'))?.[0]?.id ?? '';
  const position = { p_service: null, p_function: 'Infirmière' };
  const nurse = { p_license_number: 'ONI-20917', p_profession: 'NURSE' };
  expect(await manager.call('declare_staff', { p_org, ...nurse, ...position })).toEqual({ ok: true });
  await untilWritten(page, 'Clinique Mapendo');
  await page.reload();
  await unlock(page);
  await press(page, 'Accepter');
  await expect(page.getByText(/Infirmière · Confirmé/).first()).toBeVisible();
  await press(page, /^Spécialités, formation/);
  await expect(page.getByText('Clinique Mapendo')).toBeVisible();
  await press(page, 'Enregistrer');
  await expect(page.getByText('Profil professionnel enregistré.')).toBeVisible();
  const staff = await manager.call('org_staff', { p_org });
  expect(staff.find(({ license_number }) => license_number === 'ONI-20917')?.status).toBe('CONFIRMED');
});
