import { afterAll, beforeAll, expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, newDevice, signedInDevice } from '../test_client';
import { seedInsurers, seedPlans } from './insurer_seeds';
import { knownMemberNumber } from './member_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const p_form = { occupation: 'Couturière', employer: '', dependants: '0', phone: '', notes: '' };
const plan = {
  p_org: seedInsurers.tosalisana,
  p_name: 'Formule marché',
  p_description: '',
  p_premium_minor: 300,
  p_currency: 'USD',
  p_period: 'MONTHLY',
  p_waiting_days: 10,
  p_max_dependants: 0,
  p_payment_terms: '',
  p_coverage: [{ category: 'CONSULTATION', percent: 50, preauthorization: false }],
} as const;
const published = { ...plan, p_coverage: [...plan.p_coverage] };

type Device = Awaited<ReturnType<typeof signedInDevice>>;
const offersOf = async (device: Device, org: string) =>
  (await device.call('insurance_catalog'))?.find(({ org_id }) => org_id === org)?.offers ?? [];
const cardsOf = async (device: Device) => (await device.call('my_coverage_cards')) ?? [];
const newestNews = async (device: Device) =>
  (
    await device.rest
      .from('notifications')
      .select('category, title_key')
      .order('created_at', { ascending: false })
      .limit(1)
  ).data?.[0]?.title_key;

test('a plan is published, joined, activated and then leaves the catalogue, but not its member', async () => {
  const insurer = await signedInDevice(sandbox, 'insurance');
  const member = await signedInDevice(sandbox, 'midwife');
  await insurer.call('publish_insurance_offer', published);
  const offers = await offersOf(member, plan.p_org);
  // The catalogue tells the first one's premium, without its period.
  expect(offers.map(({ name }) => name)).toEqual(['Formule marché', 'Formule famille', 'Formule solo']);
  const p_offer = offers[0]?.offer_id ?? '';

  const joined = await member.call('subscribe_insurance_offer_form', { p_offer, p_form });
  expect(joined).toMatchObject({ ok: true, member_number: expect.stringMatching(/^\d{8}$/) });
  expect(await member.call('subscribe_insurance_offer_form', { p_offer, p_form })).toEqual({
    ok: false,
    reason: 'ALREADY_SUBSCRIBED',
  });
  expect(await newestNews(insurer)).toBe('notifInsuranceSubscriptionRequest');
  expect((await cardsOf(member))[0]).toMatchObject({ stage: 'NEW', card_token: null, start_date: null });

  const [asked] = (await insurer.call('insurer_enrollments', { p_org: plan.p_org })) ?? [];
  expect(asked).toMatchObject({ offer_name: 'Formule marché', enrollment_form: p_form });
  const p_member = asked?.insured_member_id ?? '';
  const activate = () => insurer.call('activate_insured_member', { p_member, p_accept: true });
  await activate();
  // The answer was lost, and she presses again; her colleague has thought otherwise.
  await activate();
  await expect(insurer.call('activate_insured_member', { p_member, p_accept: false })).rejects.toThrow(
    'ALREADY_DECIDED',
  );
  await expect(member.call('cancel_insurance_subscription', { p_member })).rejects.toThrow('ALREADY_DECIDED');
  expect(await newestNews(member)).toBe('notifInsuranceActivated');

  await insurer.call('set_insurance_offer_active', { p_offer, p_active: false });
  expect(await offersOf(member, plan.p_org)).toHaveLength(2);
  expect(await member.call('subscribe_insurance_offer_form', { p_offer, p_form })).toMatchObject({
    ok: false,
  });
  const [card] = await cardsOf(member);
  expect(card).toMatchObject({ status: 'ACTIVE', insurer: 'Mutuelle Tosalisana' });
  expect(card?.card_token).toMatch(/^[\w-]{32}$/);
  const [overview] = (await member.call('my_coverage_overview')) ?? [];
  expect(overview?.events).toMatchObject([
    { stage: 'NEW' },
    { stage: 'ACTIVE', note: expect.stringMatching(/^Soins pris en charge à partir du/) },
  ]);
  expect(overview?.ceilings).toMatchObject([{ category: 'CONSULTATION', coverage_percent: 50 }]);
  const record = await member.call('record_overview');
  expect(record.insurance).toMatchObject([{ insurer: 'Mutuelle Tosalisana', status: 'ACTIVE' }]);
});

test('without a second factor an insurer publishes nothing, and nobody decides for another one', async () => {
  // She has an authenticator, but hasn't used it here.
  const withPassword = newDevice(sandbox);
  await withPassword.signIn('insurance@tuvela.test');
  await withPassword.register('insurance');
  await expect(withPassword.call('publish_insurance_offer', published)).rejects.toThrow('second factor');

  const insurer = await signedInDevice(sandbox, 'mokili');
  const publish = (p_org: string) =>
    insurer.anyRest.schema('app').rpc('publish_insurance_offer', { ...published, p_org });
  expect((await publish(seedInsurers.mokili)).error).toMatchObject({ code: '42501' });
  expect((await publish(seedInsurers.tosalisana)).error).toMatchObject({ message: 'FORBIDDEN' });
  await expect(insurer.call('insurer_enrollments', { p_org: seedInsurers.lobiko })).rejects.toThrow(
    'FORBIDDEN',
  );
  const { data } = await insurer.rest.from('insurance_offers').select();
  expect(data?.map(({ id }) => id)).toEqual([seedPlans.essential]);
});

test('a member of long standing is known by her number, and asks for nothing twice', async () => {
  const member = await signedInDevice(sandbox, 'doctor');
  const insurer = await signedInDevice(sandbox, 'insurance');
  const link = () =>
    member.call('link_existing_insurance', {
      p_org: seedInsurers.tosalisana,
      p_member_number: knownMemberNumber,
      p_form: {},
    });
  // What she has asked for already stands in the way until she withdraws it.
  expect(await link()).toEqual({ ok: false, reason: 'ALREADY_SUBSCRIBED' });
  const { data } = await member.rest
    .from('insured_members')
    .select('id, status, insurance_policies(organizations(legal_name))');
  expect(data).toMatchObject([
    { insurance_policies: { organizations: { legal_name: 'Mutuelle Tosalisana' } } },
  ]);
  await member.call('cancel_insurance_subscription', { p_member: data?.[0]?.id ?? '' });
  expect(await link()).toEqual({ ok: true });
  const [asked] = (await insurer.call('insurer_enrollments', { p_org: seedInsurers.tosalisana })) ?? [];
  expect(asked).toMatchObject({ existing_member: true, offer_name: 'Formule famille' });

  // A number that nobody knows covers no more than the cheapest plan does.
  const other = await signedInDevice(sandbox, 'nurse');
  const p_member_number = 'inconnu 7';
  await other.call('link_existing_insurance', {
    p_org: seedInsurers.tosalisana,
    p_member_number,
    p_form: {},
  });
  const [unknown] = (await insurer.call('insurer_enrollments', { p_org: seedInsurers.tosalisana })) ?? [];
  expect(unknown).toMatchObject({ member_number: 'inconnu 7', offer_name: 'Formule solo' });
});

test('a proposed membership is answered, and whoever scans a medical card reads active ones only', async () => {
  const patient = await signedInDevice(sandbox, 'patient');
  const doctor = await signedInDevice(sandbox, 'doctor');
  const statuses = async () => (await patient.call('record_overview')).insurance?.map(({ status }) => status);
  expect(await statuses()).toEqual(['ACTIVE', 'PENDING_PATIENT_CONSENT']);
  const { qr } = await patient.call('create_record_share', { p_minutes: 15 });
  expect(await doctor.call('open_record_share', { p_qr: qr })).toMatchObject({
    insurance: ['Mutuelle Tosalisana 48210377'],
  });
  const proposed = seedId('membership PATIENT 61093825');
  await expect(
    doctor.call('respond_insured_membership', { p_member: proposed, p_accept: true }),
  ).rejects.toThrow('FORBIDDEN');
  await patient.call('respond_insured_membership', { p_member: proposed, p_accept: true });
  expect(await statuses()).toEqual(['ACTIVE', 'PENDING_ACTIVATION']);
});

test('a card shows what has been paid of a yearly ceiling, and where it is accepted', async () => {
  const patient = await signedInDevice(sandbox, 'patient');
  const pharmacy = async () =>
    (await patient.call('my_coverage_overview'))?.[0]?.ceilings?.find(
      ({ category }) => category === 'PHARMACY',
    );
  const before = (await pharmacy())?.consumed_minor ?? 0;
  await decide(sandbox, 'file_claim', 'Nsimba', {
    category: 'pharmacy',
    description: 'Sirop',
    amount: '10,50',
  });
  expect((await pharmacy())?.consumed_minor).toBe(before);
  await decide(sandbox, 'decide_claim', 'Sirop', { amount: '7,35' });
  await decide(sandbox, 'set_yearly_ceiling', 'Nsimba', { category: 'PHARMACY', amount: '250' });
  expect(await pharmacy()).toMatchObject({ annual_ceiling_minor: 25000, consumed_minor: before + 735 });

  const p_member = seedId('membership PATIENT 48210377');
  const partners = await patient.call('partner_facilities', { p_member });
  expect(partners?.map(({ name }) => name)).toEqual(['Hôpital Elikya', 'Pharmacie Bomoyi']);
  const complain = (p_subject: string) =>
    patient.call('submit_coverage_complaint', { p_member, p_subject, p_message: 'Quand ?' });
  await expect(complain(' ')).rejects.toThrow('FIELDS_MISSING');
  await complain('Carte perdue');
  expect((await patient.call('my_coverage_overview'))?.[0]?.complaints?.at(-1)).toMatchObject({
    subject: 'Carte perdue',
    status: 'OPEN',
  });
});

test('a membership that was suspended or has ended comes back without waiting, but not for the days between', async () => {
  const insurer = await signedInDevice(sandbox, 'insurance');
  const provider = await signedInDevice(sandbox, 'hospital');
  const p_member = seedId('membership PATIENT 48210377');
  const checked = (daysAgo: number) =>
    provider.call('verify_beneficiary', {
      p_provider_org: seedId('organisation HOSPITAL'),
      p_card: '4821 0377',
      p_category: 'CONSULTATION',
      p_service_date: new Clock().today({ days: daysMoved - daysAgo }),
      p_amount_minor: null,
    });
  let daysMoved = 0;
  const move = async (days: number) => {
    daysMoved = days;
    await decide(sandbox, 'move_clock', '', { days: String(days) });
  };
  const covers = async (daysAgo: number) => (await checked(daysAgo))?.result !== 'NOT_ACTIVE';
  const activate = () => insurer.call('activate_insured_member', { p_member, p_accept: true });

  await decide(sandbox, 'suspend_membership', '48210377', { reason: 'Prime en attente' });
  await move(10);
  expect(await covers(0)).toBe(false);
  await activate();
  expect([await covers(0), await covers(5), await covers(12)]).toEqual([true, false, true]);

  await move(300);
  expect(await covers(0)).toBe(false);
  await activate();
  expect([await covers(0), await covers(10)]).toEqual([true, false]);

  // Its last day passes while it is suspended.
  await decide(sandbox, 'suspend_membership', '48210377', { reason: 'Prime en attente' });
  await move(700);
  await activate();
  expect([await covers(0), await covers(10)]).toEqual([true, false]);
  const declined = { p_member: seedId('membership MIDWIFE 19477302'), p_accept: true };
  await expect(insurer.call('activate_insured_member', declined)).rejects.toThrow('ALREADY_DECIDED');
  await decide(sandbox, 'suspend_application', seedId('organisation INSURANCE'), { reason: 'Licence échue' });
  await expect(activate()).rejects.toThrow('FORBIDDEN');
});
