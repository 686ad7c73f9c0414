import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Sandbox, startSandbox } from '../../../sandbox/server';
import { newDevice } from '../../../sandbox/test_client';
import { GeoZoneRepository } from './geo_zone_repository';
import { createZoneCascade } from './zone_cascade';

const backend = vi.hoisted(() => ({ device: null as ReturnType<typeof newDevice> | null }));
vi.mock('../backend/backend', () => ({
  readBackendClient: async () => backend.device,
  callAppRpc: (name: 'geo_search', params: never) => backend.device?.call(name, params),
}));

let sandbox: Sandbox;
const requests = vi.spyOn(globalThis, 'fetch');

beforeAll(async () => {
  sandbox = await startSandbox();
  backend.device = newDevice(sandbox);
});
afterAll(() => sandbox.close());
beforeEach(() => {
  requests.mockClear();
});

const chosen = (cascade: ReturnType<typeof createZoneCascade>) =>
  cascade.steps.getState().map((step) => step.chosen);
const names = (cascade: ReturnType<typeof createZoneCascade>, index: number) =>
  cascade.steps.getState()[index]?.options.map(({ name }) => name);

test('zones are read once, and stand from A to Z', async () => {
  const [first, second] = await Promise.all([
    GeoZoneRepository.childrenOf('CD'),
    GeoZoneRepository.childrenOf('CD'),
  ]);
  expect(requests).toHaveBeenCalledTimes(1);
  expect(second).toBe(first);
  expect(first).toHaveLength(26);
  expect([first[0]?.name, first.at(-1)?.name]).toEqual(['Bas-Uélé', 'Tshuapa']);
  const ndjili = await GeoZoneRepository.childrenOf('CD-KN-NDJ');
  expect(ndjili.map(({ name }) => name).slice(0, 2)).toEqual(['Quartier 1', 'Quartier 2']);
});

test('a search finds places as people type them, also before anybody is signed in', async () => {
  expect(await GeoZoneRepository.search(' g ')).toEqual([]);
  expect(requests).not.toHaveBeenCalled();
  const found = async (text: string) => (await GeoZoneRepository.search(text))[0];
  expect(await found('gombe')).toEqual({
    code: 'CD-KN-GOM',
    name: 'Gombe',
    path: 'Kinshasa (ville), Kinshasa',
    status: 'OFFICIAL',
  });
  expect(await found('KASAI CENTRAL')).toMatchObject({ code: 'CD-KC' });
  expect(await found("n'djili")).toMatchObject({ name: 'Ndjili' });
  expect(await found('himbi goma')).toMatchObject({ name: 'Himbi', status: 'TO_CONFIRM' });
});

test('a place is named with what lies around it, and no name comes twice', async () => {
  expect(await GeoZoneRepository.pathOf('CD-KN-GOM')).toBe('Gombe, Kinshasa');
  expect(await GeoZoneRepository.pathOf('CD-NK-GOM-KARISIMBI')).toBe('Karisimbi, Goma, Nord-Kivu');
  expect(await GeoZoneRepository.pathOf('nowhere')).toBeNull();
});

test('an address is shown again from its smallest zone', async () => {
  const cascade = createZoneCascade(4);
  await cascade.show(await GeoZoneRepository.ancestorCodes('CD-KC-DIB-DIBATAIE'));
  expect(chosen(cascade)).toEqual(['CD-KC', 'CD-KC-DIB', 'CD-KC-DIB-DIBATAIE', null]);
  expect(names(cascade, 2)).toEqual(['Dibanda', 'Dibataie', 'Kamwandu', 'Kasangidi', 'Tshishilu']);
  expect(cascade.mostPrecise()).toBe('CD-KC-DIB-DIBATAIE');

  await cascade.show(await GeoZoneRepository.ancestorCodes('nowhere'));
  expect(chosen(cascade)).toEqual([null, null, null, null]);
});

test('a choice clears everything below it at once, and late lists of an earlier choice are dropped', async () => {
  const cascade = createZoneCascade(3);
  await cascade.show(['CD-NK', 'CD-NK-GOM', 'CD-NK-GOM-KARISIMBI']);
  const slow = cascade.choose(0, 'CD-TO');
  expect(chosen(cascade)).toEqual(['CD-TO', null, null]);
  expect(names(cascade, 1)).toEqual([]);
  await cascade.choose(0, 'CD-LU');
  await slow;
  expect(names(cascade, 1)).toContain('Kolwezi');
  await cascade.choose(0, null);
  expect([chosen(cascade), names(cascade, 1)]).toEqual([[null, null, null], []]);
});

test('a list that could not be read says so, keeps the choice and can be read again', async () => {
  const cascade = createZoneCascade(3);
  await cascade.show(['CD-HU']);
  requests.mockImplementation(async () => new Response('{}', { status: 500 }));
  await cascade.show(['CD-HU', 'CD-HU-DUN', 'CD-HU-DUN-WANDO']);
  expect(cascade.steps.getState()[2]).toMatchObject({ hasFailed: true, chosen: 'CD-HU-DUN-WANDO' });
  requests.mockRestore();
  await cascade.retry(2);
  expect(cascade.steps.getState()[2]).toMatchObject({ hasFailed: false, chosen: 'CD-HU-DUN-WANDO' });
});
