import { seedDoctorId } from '../../sandbox/care_team/seeds';
import { signedInDevice } from '../../sandbox/test_client';
import { enterReachable } from '../connect/closed_phone';
import { coverPage, expect, test } from '../tuvela';

test('a doctor whose home page only lies there learns at once who asks to be followed', async ({
  page,
  sandbox,
}) => {
  const ask = async (account: string) =>
    (await signedInDevice(sandbox, account)).call('request_doctor_follow', {
      p_doctor: seedDoctorId('Sarah'),
      p_kind: 'SPECIALIST',
      p_message: 'Douleur à la poitrine',
    });
  const firstLook = page.waitForResponse('**/rpc/incoming_follow_requests');
  await enterReachable(page, 'sarah');
  await firstLook;
  const waiting = (count: number) =>
    page.getByRole('button', { name: new RegExp(`^${count}.*Demandes de suivi`) });
  await ask('paramedic');
  await expect(waiting(1)).toBeVisible();
  // Without push messages: her own return to the phone has to do.
  await page.route('**/push/**', (route) => route.abort());
  await coverPage(page, true);
  await ask('nurse');
  await coverPage(page, false);
  await expect(waiting(2)).toBeVisible();
});
