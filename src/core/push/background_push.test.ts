import { beforeEach, expect, test, vi } from 'vitest';
import type { PushDataMessage } from '../../../contract/connect/push';
import { tuvelaBackgroundMessage } from './background_push';
import { sendNotificationReply } from './message_notifications';

const showNotification = vi.fn();
const send = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  send.mockResolvedValue(Response.json({ status: 'SENT' }));
  vi.stubGlobal('fetch', send);
  vi.stubGlobal('location', new URL('https://tuvela.test'));
  vi.stubGlobal('Notification', { permission: 'granted' });
  vi.stubGlobal('registration', { showNotification, getNotifications: async () => [] });
});

/** What was sent to the operator's API; a phone without a session has no token to add. */
const requests = () =>
  send.mock.calls.map(([address, { headers, body } = {}]) => {
    expect(headers).toEqual({ 'Content-Type': 'application/json' });
    return [new URL(String(address)).pathname, JSON.parse(String(body))];
  });

const call = { kind: 'CALL_INCOMING', call_id: 'c', notification_id: 'n', ring_sig: 's' };
const message = { kind: 'MESSAGE', conversation_id: 'k', notification_id: 'n', reply_sig: 's' };
const report = ['/api/calls/ringing', { notification_id: 'n', sig: 's' }];

test.each<[what: string, data: PushDataMessage, shown: string[] | null, sent: unknown[]]>([
  [
    'a call in English',
    { ...call, call_type: 'VIDEO', caller_name: ' Dr Ilunga ', locale: 'en' },
    ['Dr Ilunga', 'Video call', 'Answer', 'Decline'],
    [report],
  ],
  ['a call that nobody has named', call, ['Tuvela', 'Appel audio', 'Répondre', 'Refuser'], [report]],
  ['a call without its identifier', { ...call, call_id: undefined }, null, [report]],
  [
    'a call without a signature',
    { ...call, ring_sig: undefined },
    ['Tuvela', 'Appel audio', 'Répondre', 'Refuser'],
    [],
  ],
  ['a message', message, ['Tuvela', 'Nouveau message', 'Répondre', 'Appel audio', 'Appel vidéo'], []],
  [
    'a message that takes no reply',
    { ...message, reply_sig: undefined, sender_name: 'Marie', locale: 'en' },
    ['Marie', 'New message', 'Call', 'Video'],
    [],
  ],
  ['a message of no conversation', { ...message, conversation_id: undefined }, null, []],
  ['another kind', { kind: 'APPOINTMENT', notification_id: 'n' }, null, []],
])('%s is shown from its data alone', async (_what, data, shown, sent) => {
  await tuvelaBackgroundMessage({ data });
  const texts = showNotification.mock.calls.map(([title, { body, actions }]) => [
    title,
    body,
    ...actions.map((action: { title: string }) => action.title),
  ]);
  expect(texts).toEqual(shown ? [shown] : []);
  expect(requests()).toEqual(sent);
});

const tooFar = 'Réponse non envoyée (pas de connexion ?). Ouvrez Tuvela pour réessayer.';
const needsTuvela = 'Réponse non envoyée : ouvrez Tuvela pour répondre.';

test.each<[what: string, answer: Response | Error, shown: string]>([
  ['sent', Response.json({ status: 'SENT' }), 'Réponse envoyée : Oui'],
  ['refused to somebody signed out', Response.json({ status: 'NOT_SIGNED_IN' }), needsTuvela],
  ['refused for its signature', Response.json({ error: 'INVALID_SIGNATURE' }, { status: 403 }), tooFar],
  ['answered without a status', Response.json({}), tooFar],
  ['lost on the way', new TypeError('Failed to fetch'), tooFar],
])('a reply that is %s says so in its notification', async (_what, answer, shown) => {
  if (answer instanceof Error) send.mockRejectedValue(answer);
  else send.mockResolvedValue(answer);
  const payload = { conv: 'k', nid: 'n', sig: 's', name: 'Marie', en: false };
  await sendNotificationReply(payload, '  ');
  expect(send).not.toHaveBeenCalled();

  const replying = sendNotificationReply(payload, ' Oui ');
  await vi.runAllTimersAsync();
  await replying;
  expect(requests()).toEqual([['/api/calls/reply', { notification_id: 'n', sig: 's', text: 'Oui' }]]);
  expect(showNotification.mock.calls.map(([title, { body }]) => [title, body])).toEqual([['Marie', shown]]);
});
