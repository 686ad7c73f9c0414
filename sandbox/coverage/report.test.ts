import { afterAll, beforeAll, expect, test } from 'vitest';
import type { CoverageReportRow } from '../../contract/coverage/report';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';
import { seedInsurers } from './insurer_seeds';
import { seedInvoiceId } from './invoice_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const hospital = seedId('organisation HOSPITAL');
const mutual = seedInsurers.tosalisana;
const clock = new Clock();
const day = (daysAgo: number) => clock.today({ days: -daysAgo });

type Device = Awaited<ReturnType<typeof signedInDevice>>;
const reportOf = (device: Device, p_org: string, from: number, to = 0) =>
  device.call('coverage_report', { p_org, p_from: day(from), p_to: day(to) });

const sum = (shares: CoverageReportRow['by_category']) =>
  shares?.reduce((total, each) => total + (each.insurer_minor ?? each.billed_minor ?? 0), 0);

test('both sides count alike, and each breakdown adds up', async () => {
  const insurer = await signedInDevice(sandbox, 'insurance');
  const provider = await signedInDevice(sandbox, 'hospital');
  const [received, sent] = [await reportOf(insurer, mutual, 90), await reportOf(provider, hospital, 90)];
  for (const key of ['billed_minor', 'recognized_minor', 'insurer_share_minor', 'paid_minor'] as const)
    expect(received[key], key).toBe(sent[key]);
  expect(received.owed_to_providers_minor).toBe(sent.owed_minor);
  // The draft is the provider's own.
  expect([received.invoices_received, sent.invoices_submitted]).toEqual([10, 10]);
  expect([sum(received.by_provider), sum(received.by_category)]).toEqual(
    Array(2).fill(received.insurer_share_minor),
  );
  expect([sum(sent.by_insurer), sum(sent.by_category)]).toEqual(Array(2).fill(sent.billed_minor));
  await expect(reportOf(provider, mutual, 90)).rejects.toThrow('FORBIDDEN');
});

test('a payment changes what is owed from its day on, and both days of a period count', async () => {
  const insurer = await signedInDevice(sandbox, 'insurance');
  const before = await reportOf(insurer, mutual, 0);
  const p_invoice = seedInvoiceId('HE-0117');
  await insurer.call('record_invoice_payment', {
    p_invoice,
    p_org: mutual,
    p_amount: 300,
    p_reference: 'VIR-9',
    p_paid_on: day(0),
  });
  const after = await reportOf(insurer, mutual, 0);
  expect(after.paid_minor).toBe((before.paid_minor ?? 0) + 300);
  expect(after.owed_to_providers_minor).toBe((before.owed_to_providers_minor ?? 0) - 300);
  const yesterday = await reportOf(insurer, mutual, 1, 1);
  expect(yesterday.owed_to_providers_minor).toBe(before.owed_to_providers_minor);
  expect(yesterday).toMatchObject({ paid_minor: 0, invoices_received: 0, avg_decision_days: null });

  // One was sent 47 days ago, the other 13.
  expect(after.unpaid_aging).toEqual({ d0_30: 1, d31_60: 1, d61_plus: 0 });
  expect((await reportOf(insurer, mutual, 17, 17)).unpaid_aging).toEqual({
    d0_30: 1,
    d31_60: 0,
    d61_plus: 0,
  });
  expect((await reportOf(insurer, mutual, 13, 13)).invoices_received).toBe(1);
});
