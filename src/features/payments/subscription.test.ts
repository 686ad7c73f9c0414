import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Sandbox, startSandbox } from '../../../sandbox/server';
import { newDevice } from '../../../sandbox/test_client';
import { planPricesProvider } from './plan_prices';
import { parseSubscriptionState, subscriptionStateProvider } from './subscription_state';

let sandbox: Sandbox;
let device: ReturnType<typeof newDevice>;
vi.mock('../../core/backend/backend', () => ({
  readBackendClient: async () => device,
  callAppRpc: (name: 'my_subscription_state') => device.call(name),
}));

beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

test('a visitor reads the prices of the plans on offer, and of no others', async () => {
  device = newDevice(sandbox);
  const prices = await new QueryClient().fetchQuery(planPricesProvider);
  expect(prices.get('DOCTOR_USD')).toEqual({ amount: 1500, currency: 'USD' });
  expect([...prices.keys()].filter((code) => /PRIVATE|START/.test(code))).toEqual([]);
  expect(prices.size).toBe(10);
});

test.each([
  ['patient', { isApproved: true, isActive: true, planCode: 'PATIENT_BASIC_USD', orgId: null }],
  ['midwife', { isApproved: true, isActive: false, planCode: 'MIDWIFE_USD', priceMinor: 500 }],
  ['hospital', { isActive: true, planCode: 'FACILITY_USD', orgId: expect.any(String) }],
])('%s learns how the subscription stands', async (account, state) => {
  device = newDevice(sandbox);
  await device.signIn(`${account}@tuvela.test`);
  expect(await new QueryClient().fetchQuery(subscriptionStateProvider)).toMatchObject(state);
});

test('only the boolean true approves, and an empty answer approves nothing', () => {
  expect(parseSubscriptionState({ approved: 'true', active: 1, currency: ' CDF ' })).toMatchObject({
    isApproved: false,
    isActive: false,
    currency: 'CDF',
    priceMinor: null,
  });
  expect(parseSubscriptionState({}).isApproved).toBe(false);
  expect(() => parseSubscriptionState(null)).toThrow(TypeError);
});
