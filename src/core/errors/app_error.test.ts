import { GoTrueClient } from '@supabase/auth-js';
import { PostgrestClient } from '@supabase/postgrest-js';
import { StorageClient } from '@supabase/storage-js';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { mustBeOwnAnswer } from '../backend/own_answer';
import { wordingIn } from '../text/wording';
import { AppError, authErrorKey, serverCodeErrorKey, toAppError } from './app_error';
import { userErrorWording } from './app_error_sentences';
import { BackendException } from './backend_exception';
import { consultationErrorMessage } from './consultation_error';
import { GattDecodeError } from './gatt_decode_error';

const url = 'http://backend.test';

/** The failures as the clients themselves make them from what the network does. */
const clients = {
  signIn: async (fetch: typeof globalThis.fetch) => {
    const client = new GoTrueClient({ url, fetch, autoRefreshToken: false, persistSession: false });
    return (await client.signInWithPassword({ email: 'a@b.cd', password: 'secret' })).error;
  },
  procedure: async (fetch: typeof globalThis.fetch) =>
    (await new PostgrestClient(url, { fetch }).rpc('book')).error,
  procedureThrowing: (fetch: typeof globalThis.fetch) =>
    new PostgrestClient(url, { fetch })
      .rpc('book')
      .throwOnError()
      .then(
        () => null,
        (failure: unknown) => failure,
      ),
  upload: async (fetch: typeof globalThis.fetch) =>
    (await new StorageClient(url, {}, fetch).from('documents').upload('a.jpg', new Blob(['a']))).error,
};

const failing = (failure: unknown) => () => Promise.reject(failure);
const answering = (status: number, body: unknown) => async () =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), {
    status,
    headers: { 'x-supabase-api-version': '2024-01-01' },
  });

describe('failures of the backend clients', () => {
  // The authentication client writes failed requests to the console.
  beforeAll(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
  afterAll(() => void vi.restoreAllMocks());

  const noAnswers = [
    new TypeError('Failed to fetch'),
    new TypeError('Load failed'),
    new TypeError('NetworkError when attempting to fetch resource.'),
    new DOMException('signal timed out', 'TimeoutError'),
    new DOMException('signal is aborted without reason', 'AbortError'),
  ];
  for (const [name, call] of Object.entries(clients)) {
    test.each(noAnswers)(`${name}: %s is the network`, async (failure) => {
      expect(toAppError(await call(failing(failure))).kind).toBe('network');
    });
  }

  test.each([
    ['signIn', 400, { code: 'invalid_credentials', msg: 'Invalid login credentials' }, 'invalidCredentials'],
    ['signIn', 503, '<html>', 'network'],
    ['signIn', 409, '<html>', 'network'],
    ['signIn', 500, { code: 'unexpected_failure', message: 'Database error' }, 'network'],
    ['signIn', 400, { code: 'user_banned', message: 'User is banned' }, 'accountNotActive'],
    ['signIn', 429, { msg: 'Slow down' }, 'tooManyAttempts'],
    ['signIn', 403, { error_code: 'session_not_found', msg: 'No session' }, 'sessionExpired'],
    ['procedure', 400, { code: 'P0001', message: 'SLOT_ALREADY_TAKEN' }, 'slotNotAvailable'],
    ['procedure', 400, { code: 'P0001', message: 'Failed to fetch' }, 'generic'],
    ['procedure', 502, '<html>', 'generic'],
    ['procedureThrowing', 400, { code: 'P0001', message: 'FORBIDDEN' }, 'forbidden'],
    ['upload', 403, { error: 'Unauthorized', message: 'FORBIDDEN' }, 'documentFileNotFound'],
    ['upload', 400, { statusCode: '503', message: 'read-only' }, 'network'],
  ] as const)('%s answered %i %o is %s', async (name, status, body, kind) => {
    const failure = await clients[name](answering(status, body));
    const appError = toAppError(failure);
    expect(appError.kind).toBe(kind);
    expect(appError.cause).toBe(failure);
  });
});

test('a backend that is away is told from a missing network', async () => {
  const ill = answering(503, { message: 'The database is starting up' });
  const isAway = /^Connexion impossible\s: Tuvela ne répond pas/;
  const throughOwnFetch: typeof fetch = async () => mustBeOwnAnswer(await ill());
  for (const call of [clients.procedure, clients.procedureThrowing, clients.upload]) {
    expect(toAppError(await call(throughOwnFetch)).messageIn('fr')).toMatch(isAway);
    expect(toAppError(await call(failing(new TypeError('Failed to fetch')))).messageIn('fr')).not.toMatch(
      isAway,
    );
  }
  const onlyReads = answering(400, { statusCode: '503', message: 'read-only' });
  expect(toAppError(await clients.upload(onlyReads)).messageIn('fr')).toMatch(isAway);
});

test.each([
  ['SocketException: connection refused', 'network'],
  [new TypeError('Failed to fetch dynamically imported module: /page.js'), 'network'],
  [new DOMException('GATT Server is disconnected.', 'NetworkError'), 'generic'],
  [
    new DOMException('The transaction was aborted, so the request cannot be fulfilled.', 'AbortError'),
    'generic',
  ],
  [new SyntaxError('Unexpected end of JSON input'), 'generic'],
  [new BackendException(401, 'AUTH_REQUIRED'), 'generic'],
  [new GattDecodeError('TOO_SHORT'), 'generic'],
  [Object.create(null), 'generic'],
  [undefined, 'generic'],
])('%s is %s', (failure, kind) => {
  expect(toAppError(failure).kind).toBe(kind);
});

test('an AppError passes unchanged and speaks both languages', () => {
  const appError = toAppError({ message: 'DOSE_ALREADY_RECORDED' });
  expect(toAppError(appError)).toBe(appError);
  expect(appError).toBeInstanceOf(AppError);
  expect(appError.messageIn('fr')).toBe('Cette prise est déjà enregistrée.');
  expect(appError.messageIn('en')).toBe('This dose is already recorded.');
});

test.each([
  ['error: PLAN_NOT_AVAILABLE (plan 3)', 'planNotEligible'],
  ['SLOT_ALREADY_TAKEN then FORBIDDEN', 'forbidden'],
  ['AUTH_REQUIRED_FOR_THIS', 'sessionExpired'],
  ['forbidden', 'generic'],
  ['', 'generic'],
])('the server message "%s" is %s', (message, kind) => {
  expect(serverCodeErrorKey(message)).toBe(kind);
});

test.each([
  ['INVALID_CREDENTIALS', 'rate limit', '429', 'invalidCredentials'],
  [undefined, 'User already registered', '422', 'emailAlreadyUsed'],
  ['validation_failed', 'Password should be longer', '422', 'weakPassword'],
  ['email_address_not_authorized', 'x', '429', 'emailNotDeliverable'],
  ['over_sms_send_rate_limit', '', undefined, 'tooManyAttempts'],
  [null, 'anything', '429', 'tooManyAttempts'],
  ['', 'The address is invalid', '400', 'invalidEmail'],
  ['', 'Signups not allowed for this instance', '400', 'signupClosed'],
  ['email_not_confirmed', '', '400', 'emailNotConfirmed'],
  ['bad_jwt', 'token is invalid', '403', 'invalidEmail'],
  ['bad_jwt', '', '403', 'sessionExpired'],
  ['unexpected_failure', '', '500', 'generic'],
  ['unexpected_failure', 'Error sending recovery email', '500', 'emailNotDeliverable'],
  ['refresh_token_already_used', '', '400', 'sessionExpired'],
])('the authentication failure %s "%s" %s is %s', (code, message, status, kind) => {
  expect(authErrorKey(code, message, status)).toBe(kind);
});

test.each([
  [new BackendException(409, 'REPORT_SIGNED'), 'This report is already signed: it can no longer be changed.'],
  [
    { message: 'OK REPORT_EMPTY', code: 'P0001' },
    'Fill in at least the reason, diagnosis or advice before signing.',
  ],
  [{ message: 'FORBIDDEN then REPORT_EMPTY', code: 'P0001' }, userErrorWording('forbidden')[1]],
  [new TypeError('Failed to fetch'), userErrorWording('network')[1]],
])('around consultations, %o says: %s', (failure, message) => {
  expect(wordingIn('en', consultationErrorMessage(failure))).toBe(message);
});

test('the text forms of the other failures', () => {
  expect(`${new BackendException(401, 'AUTH_REQUIRED')}`).toBe('BackendException(401, AUTH_REQUIRED)');
  expect(`${new GattDecodeError('TOO_SHORT')}`).toBe('GattDecodeError(TOO_SHORT)');
});
