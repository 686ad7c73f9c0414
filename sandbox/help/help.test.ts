import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

test('a question to support stays one conversation, and its answer reaches whoever asked', async () => {
  const ask = { p_subject: 'Paiement' };
  const phone = newDevice(sandbox);
  await expect(phone.call('start_support_conversation', ask)).rejects.toThrow('AUTH_REQUIRED');
  await phone.signIn('nurse@tuvela.test');
  await phone.register('nurse');
  const unread = (await phone.call('my_unread_total')) ?? 0;
  const conversation = await phone.call('start_support_conversation', ask);
  expect(await phone.call('start_support_conversation', ask)).toBe(conversation);

  const another = newDevice(sandbox);
  await another.signIn('doctor@tuvela.test');
  await another.register('doctor');
  expect(await another.call('start_support_conversation', ask)).not.toBe(conversation);

  await decide(sandbox, 'answer_question', 'Ngalula', { answer: 'Votre paiement est arrivé.' });
  expect(await phone.call('my_unread_total')).toBe(unread + 1);
  const { data } = await phone.rest
    .from('notifications')
    .select('title_key, payload')
    .order('created_at', { ascending: false })
    .limit(1);
  expect(data).toEqual([{ title_key: 'notifConnectMessage', payload: { conversation_id: conversation } }]);
});
