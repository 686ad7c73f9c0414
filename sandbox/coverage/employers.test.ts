import { afterAll, beforeAll, expect, test } from 'vitest';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { type Sandbox, startSandbox } from '../server';
import { decide, signedInDevice } from '../test_client';
import { seedProgrammeId as p_program } from './employer_seeds';
import { seedInsurers } from './insurer_seeds';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const hospital = seedId('organisation HOSPITAL');
const mutual = seedInsurers.tosalisana;
const today = new Clock().today();

test('an invoice that is partly refused and partly paid has the same amounts for everybody', async () => {
  const provider = await signedInDevice(sandbox, 'hospital');
  const insurer = await signedInDevice(sandbox, 'insurance');
  const patient = await signedInDevice(sandbox, 'patient');
  const days = { p_from: today, p_to: today };
  const reports = async () => [
    await insurer.call('coverage_report', { ...days, p_org: mutual }),
    await provider.call('coverage_report', { ...days, p_org: hospital }),
  ];

  const check = await provider.call('verify_beneficiary', {
    p_provider_org: hospital,
    p_card: '48210377',
    p_category: 'CONSULTATION',
    p_service_date: today,
    p_amount_minor: null,
  });
  const line = { service_category: 'CONSULTATION', service_date: today, code: '', quantity: 1 } as const;
  const p_invoice = await provider.call('save_provider_invoice', {
    p_org: hospital,
    p_id: null,
    p: {
      member_id: check?.member_id ?? '',
      invoice_number: '',
      verification_ref: check?.reference ?? '',
      lines: [
        { ...line, label: 'Consultation', unit_price_minor: 2000 },
        { ...line, label: 'Certificat', unit_price_minor: 500 },
      ],
    },
  });
  await provider.call('submit_provider_invoice', { p_invoice, p_org: hospital });
  const asInsurer = { p_invoice, p_org: mutual };
  const lines = (await insurer.call('invoice_detail', asInsurer))?.lines ?? [];
  for (const [index, p_status] of (['ACCEPTED', 'REFUSED'] as const).entries())
    await insurer.call('review_invoice_line', {
      p_line: lines[index]?.id ?? '',
      p_org: mutual,
      p_status,
      p_recognized_minor: null,
      p_note: 'Non couvert',
    });
  await insurer.call('decide_provider_invoice', { ...asInsurer, p_decision: 'FINALIZE' });
  const payment = { p_amount: 600, p_reference: 'VIR-1', p_paid_on: today };
  await insurer.call('record_invoice_payment', { ...asInsurer, ...payment });

  const [mine] = (await patient.call('my_coverage_overview'))?.[0]?.invoices ?? [];
  expect(mine).toMatchObject({ billed_minor: 2500, insurer_minor: 1600, patient_minor: 900 });
  for (const report of await reports())
    expect(report).toMatchObject({
      billed_minor: 2500,
      recognized_minor: 2000,
      insurer_share_minor: 1600,
      paid_minor: 600,
    });
});

test('a programme is for its insurer and its manager, and whoever has left counts in no total', async () => {
  const manager = await signedInDevice(sandbox, 'doctor');
  const nurse = await signedInDevice(sandbox, 'nurse');
  const view = () => manager.call('employer_program_view', { p_program });
  expect((await view()).totals).toEqual({
    employees: 2,
    covered: 2,
    dependants_declared: 2,
    expiring_30_days: 0,
  });
  await expect(nurse.call('employer_program_view', { p_program })).rejects.toThrow('FORBIDDEN');

  const save = (status?: 'LEFT') =>
    manager.call('upsert_program_employee', {
      p_program,
      p: {
        employee_ref: 'MB-014',
        full_name: 'Nsimba Makiese Grâce',
        dependants: 3,
        ...(status && { status }),
      },
    });
  await save('LEFT');
  await save();
  const left = await view();
  expect(left.totals).toMatchObject({ employees: 1, covered: 1, dependants_declared: 0 });
  expect(left.spending_by_category).toEqual([]);
  expect(left.employees?.find(({ employee_ref }) => employee_ref === 'MB-014')).toMatchObject({
    status: 'LEFT',
    dependants: 3,
    coverage_status: null,
  });

  const insurer = await signedInDevice(sandbox, 'insurance');
  expect((await insurer.call('employer_program_view', { p_program })).employees?.[0]).toMatchObject({
    status: 'LEFT',
    coverage_status: 'ACTIVE',
  });
  await insurer.call('create_employer_program', {
    p_org: mutual,
    p: { employer_name: 'HOPITAL ELIKYA SARL', premium_terms: '' },
  });
  const [hers] = (await insurer.call('insurer_employer_programs', { p_org: mutual })) ?? [];
  const p = { employee_ref: '7', full_name: 'Patrick tshimanga kalala', dependants: 0 };
  await insurer.call('upsert_program_employee', { p_program: hers?.id ?? '', p });
  expect(
    (await insurer.call('employer_program_view', { p_program: hers?.id ?? '' })).employees,
  ).toMatchObject([{ coverage_status: 'PENDING_ACTIVATION' }]);

  await decide(sandbox, 'designate_company_manager', 'Mbila', { email: 'nurse@tuvela.test' });
  expect(await nurse.call('my_employer_programs')).toMatchObject([{ employer_name: 'Transports Mbila' }]);
  await expect(view()).rejects.toThrow('FORBIDDEN');
});
