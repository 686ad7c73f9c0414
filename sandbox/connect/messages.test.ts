import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedConversationId } from './conversation_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signedIn = (name: string) => signedInDevice(sandbox, name);

const newest = (p_conv: string) => ({ p_conv, p_before: null, p_before_id: null, p_limit: 30 });
const text = (p_conv: string, p_body: string, p_client_message_id: string = crypto.randomUUID()) => ({
  p_conv,
  p_body,
  p_client_message_id,
});

test('a message goes from sent to delivered to read, and can be edited and withdrawn by its sender', async () => {
  const conversation = seedConversationId('DOCTOR NURSE');
  const [doctor, nurse] = [await signedIn('doctor'), await signedIn('nurse')];
  const message = text(conversation, 'J’arrive.');
  const id = await doctor.call('send_message', message);
  expect(await doctor.call('send_message', message)).toBe(id);
  const state = async () =>
    (await doctor.call('message_states', { p_conv: conversation, p_messages: [id] }))[0]?.state;

  expect(await state()).toBe('SENT');
  await nurse.call('ack_delivered_all');
  expect(await state()).toBe('DELIVERED');
  expect(await nurse.call('my_unread_total')).toBe(1);
  const [first, second] = await nurse.call('read_conversation', newest(conversation));
  expect(first).toMatchObject({ id, body: 'J’arrive.' });
  expect(second?.id).not.toBe(id);
  expect(await state()).toBe('READ');
  expect(await nurse.call('my_unread_total')).toBe(0);

  await expect(nurse.call('edit_message', { p_message: id, p_body: 'Non' })).rejects.toThrow('FORBIDDEN');
  await doctor.call('edit_message', { p_message: id, p_body: 'J’arrive à midi.' });
  await doctor.call('delete_message', { p_message: id });
  const [withdrawn] = await nurse.call('read_conversation', newest(conversation));
  expect(withdrawn).toMatchObject({ body: '', deleted_at: expect.any(String) });
});

test('1,000 messages come page by page, each once', async () => {
  const midwife = await signedIn('midwife');
  const conversation = seedConversationId('NURSE MIDWIFE');
  const ids = new Set<string>();
  let page = await midwife.call('read_conversation', newest(conversation));
  while (page.length > 0) {
    for (const { id } of page) ids.add(id);
    const oldest = page.at(-1);
    const before = { p_before: oldest?.created_at ?? '', p_before_id: oldest?.id ?? '' };
    page = await midwife.call('read_conversation', { ...newest(conversation), ...before });
  }
  expect(ids.size).toBe(1_000);
});

test('who has no part in a conversation, or none any more, is refused; a closed one takes nothing', async () => {
  const [patient, doctor] = [await signedIn('patient'), await signedIn('doctor')];
  const refused: [device: typeof patient, name: string, code: string][] = [
    [patient, 'DOCTOR NURSE', 'FORBIDDEN'],
    [doctor, 'PATIENT DOCTOR Nathan', 'FORBIDDEN'],
    [patient, 'PATIENT LABORATORY', 'CONVERSATION_CLOSED'],
    // The doctor, who no longer follows the child, would never read of the fever.
    [patient, 'PATIENT DOCTOR Nathan', 'CONVERSATION_CLOSED'],
  ];
  for (const [device, name, code] of refused) {
    const sent = device.call('send_message', text(seedConversationId(name), 'Bonjour'));
    await expect(sent).rejects.toThrow(code);
  }
  const rows = await doctor.call('my_inbox');
  expect(rows.map((row) => ('subject' in row ? row.subject : ''))).toContain('Suivi de Nathan');

  const conversation = seedConversationId('PATIENT DOCTOR');
  const message = text(conversation, 'Merci !');
  const id = await patient.call('send_message', message);
  await decide(sandbox, 'close_conversation', 'Suivi de la tension');
  // What arrived before was accepted, also when its answer got lost.
  expect(await patient.call('send_message', message)).toBe(id);
  await expect(patient.call('send_message', text(conversation, 'Et encore'))).rejects.toThrow('CONVERSATION');
});

test('a voice note needs its file, and can be heard once it has been checked', async () => {
  const patient = await signedIn('patient');
  const conversation = seedConversationId('PATIENT Sarah');
  const client = crypto.randomUUID();
  const path = `${conversation}/${client}.m4a`;
  const voice = {
    ...text(conversation, ''),
    p_client_message_id: client,
    p_body: null,
    p_attachments: [{ path, kind: 'VOICE' as const, duration_ms: 900 }],
  };
  await expect(patient.call('send_message', voice)).rejects.toThrow('ATTACHMENT_FILE_NOT_FOUND');
  const upload = (contentType: string) =>
    patient.storage
      .from('connect-attachments')
      .upload(path, new Blob(['sound'], { type: contentType }), { contentType });
  expect((await upload('audio/webm')).error).toMatchObject({ statusCode: '415' });
  expect((await upload('audio/mp4')).error).toBeNull();
  expect((await upload('audio/mp4')).error).toMatchObject({ statusCode: '409' });
  const id = await patient.call('send_message', voice);

  const { data } = await patient.rest.from('message_attachments').select('id, message_id, scan_status');
  expect(data?.find(({ message_id }) => message_id === id)?.scan_status).toBe('PENDING');
  expect(data?.map(({ scan_status }) => scan_status).sort()).toEqual([
    'BLOCKED',
    'CLEAN',
    'PENDING',
    'PENDING',
  ]);
});

test('whoever can be called says so, and some don’t', async () => {
  const [nurse, josephine] = [await signedIn('nurse'), await signedIn('joséphine')];
  const patients = await josephine.call('my_patients');
  expect(patients.length).toBeGreaterThan(200);
  const ids = async (query: string) =>
    (
      await nurse.call('directory_search', { p_query: query, p_kind: 'DOCTOR', p_limit: 100, p_offset: 0 })
    ).map(({ target_id }) => target_id);
  const [cardiologist, gynaecologist] = [...(await ids('cardiologue')), ...(await ids('CNOM-08214'))];
  const known = await nurse.call('call_availability', { p_ids: [cardiologist ?? '', gynaecologist ?? ''] });
  expect(known).toEqual({ [cardiologist ?? '']: false });
});
