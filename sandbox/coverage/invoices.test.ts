/*
 * Runs the coverage procedures against one sandbox, started once and shared: beneficiary checks,
 * an invoice from draft to payment, the life of an agreement, and enrolment and second factors.
 * Each test signs in as the accounts involved and calls the procedures as those devices would.
 * What a test changes stays for the next, so their order matters: one lowers a ceiling, and the
 * last suspends the mutual.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedInsurers } from './insurer_seeds';
import { seedInvoiceId } from './invoice_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

/**
 * The same seed text as in the invoice seeds, hence the same organisation.
 */
const hospital = seedId('organisation HOSPITAL');
const mutual = seedInsurers.tosalisana;
/**
 * The date one hour ahead of UTC. From 23:00 UTC on this is already the next day, so plain UTC
 * would give yesterday there.
 */
const today = () => new Date(Date.now() + 3_600_000).toISOString().slice(0, 10);
const familyCard = '48210377';

type Device = Awaited<ReturnType<typeof signedInDevice>>;
/**
 * The amount is 1005 so that the shares are easy to tell apart: at 80 percent, 804 is covered and
 * 201 is left. The care is always for today, and the hospital asks unless another organisation is
 * given.
 */
const check = (provider: Device, p_card: string, p_category: ServiceCategory, p_provider_org = hospital) =>
  provider.call('verify_beneficiary', {
    p_provider_org,
    p_card,
    p_category,
    p_service_date: today(),
    p_amount_minor: 1005,
  });

test('each card gets its verdict, and the estimate keeps to the share', async () => {
  const provider = await signedInDevice(sandbox, 'hospital');
  // Card and category decide together: the family card is good for a consultation, while IMAGING
  // is excluded. The card 0 stands for a number nobody holds.
  const verdicts: [string, ServiceCategory, string][] = [
    [familyCard, 'CONSULTATION', 'ACTIVE_ELIGIBLE'],
    [familyCard, 'HOSPITALIZATION', 'ACTIVE_ELIGIBLE'],
    [familyCard, 'IMAGING', 'EXCLUDED'],
    ['70418825', 'HOSPITALIZATION', 'PREAUTH_REQUIRED'],
    ['TOS-2016-0031', 'CONSULTATION', 'INFO_REQUIRED'],
    ['55820146', 'CONSULTATION', 'NOT_ACTIVE'],
    ['52960173', 'CONSULTATION', 'PROVIDER_NOT_IN_NETWORK'],
    ['0', 'CONSULTATION', 'UNKNOWN'],
  ];
  // The second argument names card and category in the failure, since all the cases share one
  // assertion.
  for (const [card, category, result] of verdicts)
    expect(await check(provider, card, category), `${card} ${category}`).toMatchObject({ result });
  // Spaces around the card number must not matter. The two parts of the estimate add up to the
  // amount asked about, 804 + 201 = 1005.
  expect(await check(provider, ` ${familyCard} `, 'CONSULTATION')).toMatchObject({
    coverage_percent: 80,
    estimate: { covered_amount_minor: 804, patient_share_minor: 201 },
  });
  // The hospital's account may not ask on behalf of the mutual, an organisation it does not speak
  // for.
  await expect(check(provider, familyCard, 'LAB', mutual)).rejects.toThrow('FORBIDDEN');
});

test('covered care is billed, decided and paid, and no more than is due', async () => {
  const [provider, insurer, patient] = await Promise.all(
    ['hospital', 'insurance', 'patient'].map((account) => signedInDevice(sandbox, account)),
  );
  // Narrows the types, as the destructured devices may be undefined to the compiler.
  if (!provider || !insurer || !patient) throw new Error('Nobody is there');
  const found = await check(provider, familyCard, 'PHARMACY');
  const line = { service_category: 'PHARMACY', service_date: today(), code: '', quantity: 1 } as const;
  // The syrup is 2.5 × 1001 = 2502.5, billed as 2503; with the vitamins at 900 this makes the 3403
  // expected below.
  const p = {
    member_id: found?.member_id ?? '',
    invoice_number: '',
    verification_ref: found?.reference ?? '',
    lines: [
      { ...line, label: 'Sirop', quantity: 2.5, unit_price_minor: 1001 },
      { ...line, label: 'Vitamines', unit_price_minor: 900 },
    ],
  };
  const p_invoice = await provider.call('save_provider_invoice', { p_org: hospital, p_id: null, p });
  const asInsurer = { p_invoice, p_org: mutual };
  const seenBy = async (device: Device, p_org: string) =>
    (await device.call('org_invoices', { p_org, p_status: null }))?.find(({ id }) => id === p_invoice);
  expect(await seenBy(provider, hospital)).toMatchObject({ status: 'DRAFT', total_billed_minor: 3403 });
  // A draft stays with the provider: it is absent from the insurer's list, and asking for it by id
  // is refused as well.
  expect(await seenBy(insurer, mutual)).toBeUndefined();
  await expect(insurer.call('invoice_detail', asInsurer)).rejects.toThrow('FORBIDDEN');

  await provider.call('submit_provider_invoice', { p_invoice, p_org: hospital });
  const detail = async () => await insurer.call('invoice_detail', asInsurer);
  // Relies on the lines coming back in the order in which they were saved.
  const [syrup, vitamins] = (await detail())?.lines ?? [];
  // A note is sent each time because a refusal needs a reason.
  const review = (
    p_line = '',
    p_status: 'PARTIALLY_ACCEPTED' | 'REFUSED',
    p_recognized_minor: number | null,
  ) =>
    insurer.call('review_invoice_line', {
      p_line,
      p_org: mutual,
      p_status,
      p_recognized_minor,
      p_note: 'Sans ordonnance',
    });
  const finish = () => insurer.call('decide_provider_invoice', { ...asInsurer, p_decision: 'FINALIZE' });
  // One more than the 2503 billed. The refused call must leave the line undecided, so the next one
  // can still set 2001.
  await expect(review(syrup?.id, 'PARTIALLY_ACCEPTED', 2504)).rejects.toThrow('AMOUNT_NOT_ALLOWED');
  await review(syrup?.id, 'PARTIALLY_ACCEPTED', 2001);
  // The vitamins have no decision yet, so the invoice cannot be finalised.
  await expect(finish()).rejects.toThrow('LINES_UNDECIDED');
  await review(vitamins?.id, 'REFUSED', null);
  // Somebody else's care has used up most of the ceiling meanwhile.
  const pharmacy = async () =>
    (await patient.call('my_coverage_overview'))?.[0]?.ceilings?.find(
      ({ category }) => category === 'PHARMACY',
    );
  const used = (await pharmacy())?.consumed_minor ?? 0;
  // Leaves room for exactly 1000 more. The ceiling is entered in whole units, hence the division
  // of the minor amount by 100.
  const ceiling = { category: 'PHARMACY', amount: String((used + 1000) / 100) };
  await decide(sandbox, 'set_yearly_ceiling', familyCard, ceiling);
  await finish();
  // At 70 percent the 2001 recognised would give about 1400, but the ceiling leaves 1000. The
  // patient bears the rest, 3403 - 1000 = 2403, with the refused vitamins in it.
  expect(await detail()).toMatchObject({
    status: 'AWAITING_PAYMENT',
    total_billed_minor: 3403,
    total_insurer_minor: 1000,
    total_patient_minor: 2403,
    remaining_minor: 1000,
  });
  // What was granted counts against the ceiling once decided, before any payment. Nothing is left,
  // so the next estimate puts the full 1005 on the patient.
  expect((await pharmacy())?.consumed_minor).toBe(used + 1000);
  expect(await check(provider, familyCard, 'PHARMACY')).toMatchObject({
    estimate: { covered_amount_minor: 0, patient_share_minor: 1005 },
  });

  const pay = (p_amount: number, p_reference: string) =>
    insurer.call('record_invoice_payment', { ...asInsurer, p_amount, p_reference, p_paid_on: today() });
  // Just outside the range at both ends, as 1000 remains. The empty reference keeps the duplicate
  // check out of it.
  for (const amount of [0, -1, 1001]) await expect(pay(amount, '')).rejects.toThrow('AMOUNT_NOT_ALLOWED');
  await pay(400, 'VIR-1');
  expect(await seenBy(provider, hospital)).toMatchObject({ status: 'PARTIALLY_PAID' });
  // The amount is exactly what remains, so the reference alone can be the cause: case and
  // separator make no difference to it.
  await expect(pay(600, 'vir 1')).rejects.toThrow('ALREADY_EXISTS');
  await pay(600, 'VIR-2');
  expect(await detail()).toMatchObject({ status: 'PAID', paid_minor: 1000, remaining_minor: 0 });
  // Found by its billed total, which the second invoice of 900 does not share.
  const mine = async () =>
    (await patient.call('my_coverage_overview'))?.[0]?.invoices?.find(
      ({ billed_minor }) => billed_minor === 3403,
    );
  expect(await mine()).toMatchObject({ insurer_minor: 1000, patient_minor: 2403 });

  // The vitamins are billed once more, and owed with that invoice only.
  const again = { ...p, lines: p.lines.slice(1) };
  const p_again = await provider.call('save_provider_invoice', { p_org: hospital, p_id: null, p: again });
  // The new invoice is still a draft and changes nothing for the patient. Once it is submitted,
  // the 900 leaves the first invoice: 2403 - 900 = 1503.
  expect(await mine()).toMatchObject({ patient_minor: 2403 });
  await provider.call('submit_provider_invoice', { p_invoice: p_again, p_org: hospital });
  expect(await mine()).toMatchObject({ patient_minor: 1503 });
});

test('an agreement counts once both have signed, and until its last day', async () => {
  const [provider, insurer] = await Promise.all(
    ['laboratory', 'insurance'].map((account) => signedInDevice(sandbox, account)),
  );
  if (!provider || !insurer) throw new Error('Nobody is there');
  const p_org = seedId('organisation LABORATORY');
  const terms = {
    services: ['Analyses'],
    tariffs: [],
    preauthorization_rules: '',
    billing_terms: '',
    invoice_deadline_days: 30,
    payment_terms_days: 30,
    dispute_procedure: '',
    renewal_terms: '',
    ends_on: '',
  };
  await provider.call('propose_agreement', { p_from_org: p_org, p_other_org: mutual, p: terms });
  // Relies on the newest agreement coming first in the list.
  const newest = async (device: Device, org: string) =>
    (await device.call('org_agreements', { p_org: org }))?.[0];
  const p_agreement = (await newest(provider, p_org))?.id ?? '';
  const sign = (device: Device, org: string) =>
    device.call('sign_agreement', { p_agreement, p_org: org, p_accept: true, p_note: null });
  // The proposer cannot sign for the other side, so the agreement keeps waiting for the mutual.
  await expect(sign(provider, p_org)).rejects.toThrow('FORBIDDEN');
  // Asks for LAB, which the card covers, so the verdict turns on the agreement alone.
  const verdict = async () => (await check(provider, familyCard, 'LAB', p_org))?.result;
  expect(await verdict()).toBe('PROVIDER_NOT_IN_NETWORK');
  expect(await newest(insurer, mutual)).toMatchObject({ awaiting_my_signature: true, in_force: false });
  await sign(insurer, mutual);
  expect(await verdict()).toBe('ACTIVE_ELIGIBLE');
  const end = (p_status: 'SUSPENDED' | 'ACTIVE' | 'TERMINATED') =>
    insurer.call('end_agreement', { p_agreement, p_org: mutual, p_status, p_reason: 'Factures en double' });
  // A suspension works at once and can be lifted. A termination leaves today covered as the last
  // day, yet cannot be taken back.
  await end('SUSPENDED');
  expect(await verdict()).toBe('PROVIDER_NOT_IN_NETWORK');
  await end('ACTIVE');
  await end('TERMINATED');
  expect(await verdict()).toBe('ACTIVE_ELIGIBLE');
  await expect(end('ACTIVE')).rejects.toThrow('ALREADY_DECIDED');
});

test('a membership that was decided on stays so, and an insurer needs a second factor', async () => {
  const insurer = await signedInDevice(sandbox, 'insurance');
  const move = (membership: string) =>
    insurer.call('set_enrollment_stage', {
      p_member: seedId(`membership ${membership}`),
      p_stage: 'IN_REVIEW',
      p_note: null,
    });
  // Both memberships already have a decision, so they cannot be put back under review. The one
  // moved next has none.
  for (const decided of ['PATIENT 48210377', 'MIDWIFE 19477302'])
    await expect(move(decided)).rejects.toThrow('ALREADY_DECIDED');
  await move('DOCTOR 37752910');
  const board = await insurer.call('insurer_enrollment_board', { p_org: mutual });
  expect(board?.find(({ member_number }) => member_number === '37752910')).toMatchObject({
    stage: 'IN_REVIEW',
  });
  const without = await signedInDevice(sandbox, 'mokili');
  // Called through the plain client to read the error's code. 42501 is PostgreSQL's code for
  // insufficient privilege.
  const { error } = await without.anyRest
    .schema('app')
    .rpc('org_invoices', { p_org: seedInsurers.mokili, p_status: null });
  expect(error).toMatchObject({ code: '42501' });
  const late = await insurer.call('org_invoices', { p_org: mutual, p_status: null });
  // An exact list, so it also shows that the invoices made above are not late: one is paid, the
  // other merely submitted.
  expect(late?.filter(({ overdue }) => overdue).map(({ id }) => id)).toEqual([seedInvoiceId('HE-0108')]);
});

// Kept last: the suspension stays in the shared sandbox, and a later test would find the mutual's
// cards refused.
test('nobody is told that a suspended insurer pays', async () => {
  const provider = await signedInDevice(sandbox, 'hospital');
  await decide(sandbox, 'suspend_application', mutual, { reason: 'Agrément échu' });
  // The same card and category were eligible in the first test, so the suspension alone makes the
  // difference.
  expect(await check(provider, familyCard, 'CONSULTATION')).toMatchObject({
    result: 'PROVIDER_NOT_IN_NETWORK',
  });
});
