import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { get } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from './server';
import { decide, newDevice } from './test_client';

let sandbox: Sandbox;
const folder = mkdtempSync(join(tmpdir(), 'sandbox-app-'));
beforeAll(async () => {
  const appFolder = join(folder, 'dist');
  mkdirSync(join(appFolder, 'assets'), { recursive: true });
  writeFileSync(join(appFolder, 'index.html'), '<!doctype html>'.repeat(50));
  writeFileSync(join(appFolder, 'assets/app-1a2b.js'), 'export {};');
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  sandbox = await startSandbox({ appFolder });
});
afterAll(async () => {
  await sandbox.close();
  rmSync(folder, { recursive: true });
});

test('the application is served so that a phone loads nothing twice', async () => {
  const page = await fetch(sandbox.url);
  expect(await page.text()).toContain('<!doctype html>');
  expect(Object.fromEntries(page.headers)).toMatchObject({
    'content-type': 'text/html; charset=utf-8',
    'cache-control': 'no-cache',
    'content-encoding': expect.stringMatching(/br|gzip/),
  });
  const etag = page.headers.get('etag') ?? '';
  expect((await fetch(sandbox.url, { headers: { 'if-none-match': etag } })).status).toBe(304);
  const script = await fetch(`${sandbox.url}/assets/app-1a2b.js`);
  expect(script.headers.get('cache-control')).toContain('immutable');
  expect((await fetch(`${sandbox.url}/..%2fsecret.txt`)).status).toBe(404);
});

test('an application on another port may call the backend, with its key', async () => {
  const address = `${sandbox.url}/backend/rest/v1/rpc/platform_status`;
  const headers = {
    'access-control-request-method': 'POST',
    'access-control-request-headers': 'apikey,content-profile',
  };
  const preflight = await fetch(address, { method: 'OPTIONS', headers });
  expect(preflight.ok).toBe(true);
  expect(preflight.headers.get('access-control-allow-headers')).toBe('apikey,content-profile');
  const reply = await fetch(address, { method: 'POST' });
  expect([reply.status, reply.headers.get('access-control-allow-origin')]).toEqual([401, '*']);
});

test.each([
  ['/backend/auth/v1/signup', 'bad_json'],
  ['/backend/rest/v1/rpc/platform_status', 'PGRST102'],
  ['/api/calls/reply', 'INVALID_JSON'],
])('%s takes nothing so deep that no file could hold it', async (path, code) => {
  const reply = await fetch(sandbox.url + path, {
    method: 'POST',
    headers: { apikey: 'test-key', 'content-profile': 'app', 'content-type': 'application/json' },
    body: '{"data":'.repeat(50) + 1 + '}'.repeat(50),
  });
  expect([reply.status, await reply.text()]).toEqual([400, expect.stringContaining(code)]);
});

test('a site that gives this machine a name of its own reads no mails', async () => {
  const status = await new Promise((resolve) => {
    const asked = { headers: { host: 'elsewhere.test' } };
    get(`${sandbox.url}/operator/outbox`, asked, (reply) => resolve(reply.resume().statusCode));
  });
  expect(status).toBe(403);
});

test('what the operator declares reaches the application; other sites can declare nothing', async () => {
  const visitor = newDevice(sandbox);
  const body = new URLSearchParams({ subject: 'platform', message_fr: '<b>Panne</b>', minutes: '30' });
  const address = `${sandbox.url}/operator/declare_maintenance`;
  const disguised = address.replace('/operator', '//elsewhere.test/operator');
  const headers = { origin: 'http://elsewhere.test' };
  expect((await fetch(disguised, { method: 'POST', body, headers })).ok).toBe(false);
  const foreign = await fetch(address, {
    method: 'POST',
    body,
    headers: { origin: 'https://elsewhere.test' },
  });
  expect(foreign.status).toBe(403);
  expect(await visitor.call('platform_status')).toMatchObject({ maintenance: false });

  await fetch(address, { method: 'POST', body, headers: { origin: sandbox.url } });
  expect(await visitor.call('platform_status')).toMatchObject({
    maintenance: true,
    message_fr: '<b>Panne</b>',
  });
  await decide(sandbox, 'end_maintenance', 'Tuvela');
  expect(await visitor.call('platform_status')).toMatchObject({ maintenance: false, until: null });
});
