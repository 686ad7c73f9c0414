/*
 * Drives the activity reports, their details, the written summary and the facility exports through
 * a sandbox server, as signed-in people would. One sandbox and three devices are opened before the
 * tests and shared by them, so what a test changes is still there for the next. That is why the
 * summary test puts the AI provider back, and why the export test compares versions with the one
 * it has just received. Most tests check a figure against a second source, such as a dashboard or
 * a register, instead of a fixed number.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ActivityReportRow } from '../../contract/activity_reports';
import { Clock } from '../engine/clock';
import { type Sandbox, startSandbox } from '../server';
import { decide, type newDevice, signedInDevice } from '../test_client';
import { seedHospitalId } from '../workspace/ward_seeds';
import { previousPeriod } from './previous_period';

type Device = ReturnType<typeof newDevice>;

const clock = new Clock();
/**
 * Both ends are days, not moments, and are worked out once when the tests load.
 */
const twoMonths = { p_from: clock.today({ days: -62 }), p_to: clock.today() };
const p_org = seedHospitalId;

let sandbox: Sandbox;
let hospital: Device;
let manager: Device;
let doctor: Device;

beforeAll(async () => {
  sandbox = await startSandbox();
  hospital = await signedInDevice(sandbox, 'hospital');
  manager = await signedInDevice(sandbox, 'pascaline');
  doctor = await signedInDevice(sandbox, 'doctor');
});
afterAll(() => sandbox.close());

/**
 * Turns the list of indicators into an object from code to value, so that a test can name the
 * figures it expects. A report without indicators gives an empty object.
 */
const figures = ({ indicators }: ActivityReportRow) =>
  Object.fromEntries((indicators ?? []).map(({ code, value }) => [code, value]));

// Each row has a name, the period asked for, and the first and last day expected before it. Monday
// 8 to Wednesday 10 March goes with the same weekdays a week earlier. From 1 to 30 March stops at
// 28 February, since February has no 30th. The ten days from 3 to 12 March, which start neither a
// week nor a month, go with the ten days just before, 21 February to 2 March.
test.each([
  ['a day', '2027-03-10', '2027-03-10', '2027-03-09', '2027-03-09'],
  ['a week from Monday on', '2027-03-08', '2027-03-10', '2027-03-01', '2027-03-03'],
  ['a whole month', '2027-03-01', '2027-03-31', '2027-02-01', '2027-02-28'],
  ['a month that has begun', '2027-03-01', '2027-03-30', '2027-02-01', '2027-02-28'],
  ['January', '2027-01-01', '2027-01-10', '2026-12-01', '2026-12-10'],
  ['any days', '2027-03-03', '2027-03-12', '2027-02-21', '2027-03-02'],
])('%s is compared with what lies before it', (_name, from, to, ...before) => {
  // The rest parameter holds the last two columns, so the result must have its first day before
  // its last.
  expect(Object.values(previousPeriod({ from, to }))).toEqual(before);
});

// A figure and its details are asked for separately and must agree for every code the report
// returns. Where a figure counts patients once, its details must do so too.
test.each(['doctor', 'nurse', 'midwife', 'paramedic'])('%s: each figure has as many details', async (who) => {
  const device = who === 'doctor' ? doctor : await signedInDevice(sandbox, who);
  const { indicators } = await device.call('activity_report', { ...twoMonths, p_org: null });
  // Without one figure above zero, the loop could pass by comparing empty lists with zeros.
  expect(indicators?.some(({ value }) => Number(value) > 0)).toBe(true);
  for (const { code: p_code, value } of indicators ?? []) {
    const { items } = await device.call('activity_report_details', { ...twoMonths, p_code });
    expect(items, p_code).toHaveLength(Number(value));
  }
});

test('only patients whom the reader may open lead anywhere', async () => {
  const details = { ...twoMonths, p_code: 'c_done' };
  const { items } = await doctor.call('activity_report_details', details);
  const mine = ((await doctor.call('my_patients')) ?? []).map(({ patient_id }) => patient_id);
  // An item leads somewhere as soon as it carries a patient or an appointment.
  const leading = (items ?? []).filter(({ patient_id, appointment_id }) => patient_id ?? appointment_id);
  // Some items must lead somewhere and some must not; otherwise the check on the doctor's own
  // patients would prove nothing.
  expect(leading.length).toBeGreaterThan(0);
  expect(leading.length).toBeLessThan(items?.length ?? 0);
  expect(leading.every(({ patient_id }) => mine.includes(patient_id ?? ''))).toBe(true);
});

test("a hospital's figures are those of its console, and only its managers read them", async () => {
  const today = clock.today();
  // The period is today alone, because the dashboard gives its admissions, discharges and
  // transfers for today.
  const days = { p_from: today, p_to: today, p_org };
  const report = figures(await hospital.call('facility_admin_report', days));
  const { stays, beds, documents, declarations, trainees, renewals_30, exports_to_validate } =
    await manager.call('facility_dashboard', { p_org });
  // The report may hold more figures than these; only the ones named here are compared with the
  // dashboard.
  expect(report).toMatchObject({
    s_current: stays?.current,
    s_admitted: stays?.admitted_today,
    s_discharged: stays?.discharged_today,
    s_transferred: stays?.transferred_today,
    s_planned_today: stays?.planned_today,
    s_to_close: stays?.to_close,
    b_occupied: beds?.occupied,
    b_available: beds?.available,
    st_approved: declarations?.APPROVED,
    st_papers: documents?.staff_to_verify,
    st_trainees: trainees?.active,
    st_renewals: renewals_30,
    d_missing: documents?.missing,
    d_to_renew: documents?.to_renew,
    x_to_validate: exports_to_validate,
  });
  await expect(doctor.call('activity_report', days)).rejects.toThrow('FORBIDDEN');
  await expect(doctor.call('facility_admin_report', { ...days, p_org: null })).rejects.toThrow('FORBIDDEN');
  // An insurer may ask for the report of its organisation, but gets an empty list of indicators,
  // not a refusal.
  const insurance = await signedInDevice(sandbox, 'insurance');
  const [insurer] = (await insurance.call('my_report_organizations')) ?? [];
  const empty = await insurance.call('activity_report', { ...days, p_org: insurer?.id ?? null });
  expect(empty.indicators).toEqual([]);
});

test('a summary names figures of its report, and the provider decides who writes it', async () => {
  const { p_from: from, p_to: to } = twoMonths;
  const ask = async (locale = 'fr') =>
    (await doctor.request('/reports/activity/summary', { from, to, org: null, locale })).json();
  const written = await ask();
  const { indicators } = await doctor.call('activity_report', { ...twoMonths, p_org: null });
  // The summary may quote a present or a previous figure. A null among them becomes 0 here, so 0
  // is then allowed in the text.
  const known = (indicators ?? []).flatMap(({ value, previous }) => [value, previous]).map(Number);
  // Every run of digits counts as a number, so a date or a percentage in the text would also have
  // to be among the figures.
  const named: number[] = (written.text.match(/\d+/g) ?? []).map(Number);
  expect(written.ai).toBe(true);
  expect(named.length).toBeGreaterThan(0);
  expect(named.filter((number) => !known.includes(number))).toEqual([]);
  // With no provider the request still gets an answer, marked as not written by AI and with a
  // note; with a failing one it gets an error.
  await decide(sandbox, 'set_ai_provider', 'MISSING');
  expect(await ask('en')).toMatchObject({ ai: false, note: 'AI_NOT_ENABLED' });
  await decide(sandbox, 'set_ai_provider', 'FAILING');
  expect(await ask()).toHaveProperty('error');
  // The sandbox is shared, so later tests need the provider working again.
  await decide(sandbox, 'set_ai_provider', 'WORKING');
});

test('the list of staff names whom the facility has, and counts them by their status', async () => {
  const asked = { p_org, p_kind: 'STAFF_LIST', p_format: 'PDF', p_from: null, p_to: null } as const;
  const everybody = { p_org, p_status: null, p_category: null, p_query: null, p_training: null };
  const register = await hospital.call('staff_register', everybody);
  // People who have left or were refused must exist in the register, or their absence from the
  // export would not be tested.
  const gone = register.filter(({ status }) => status === 'ENDED' || status === 'REJECTED');
  const there = register.filter((each) => !each.in_training && !gone.includes(each));
  expect(gone.length).toBeGreaterThan(0);
  const { Personnel: people, Effectif: counts } = await manager.call('facility_export', asked);
  expect(people).toHaveLength(there.length);
  expect(counts).toContainEqual({ Statut: 'Total', Personnes: there.length });
});

test('an export keeps its version for every manager until something changes, and another one validates it', async () => {
  const asked = { p_org, p_kind: 'SERVICES', p_format: 'CSV', p_from: null, p_to: null } as const;
  const first = await hospital.call('facility_export', asked);
  // The whole answer must be equal, its id and version included, although another manager asks.
  expect(await manager.call('facility_export', asked)).toEqual(first);
  const p_export = first.export_id;
  // The account that first asked for this export may not validate it; the other manager may.
  await expect(hospital.call('validate_facility_export', { p_export, p_note: '' })).rejects.toThrow(
    'FORBIDDEN',
  );
  await manager.call('validate_facility_export', { p_export, p_note: '' });
  const rows = (await hospital.call('facility_exports', { p_org })) ?? [];
  expect(rows.find(({ id }) => id === p_export)?.validated_by_name).toContain('Pascaline');
  // Validation alone leaves the content and version as they were.
  expect(await hospital.call('facility_export', asked)).toEqual(first);
  const p = {
    kind: 'PHARMACY',
    name: 'Dépôt',
    service_status: 'ACTIVE',
    status_note: '',
    head_user_id: '',
    opening_hours: '',
    internal_contact: '',
    declared_beds: '',
    declared_rooms: '',
  } as const;
  // A null id adds a service, which changes what the list of services says and so raises its
  // version by one.
  await hospital.call('save_facility_service', { p_org, p_id: null, p });
  expect((await hospital.call('facility_export', asked)).version).toBe(first.version + 1);

  const period = { ...asked, p_kind: 'PERIODIC_REPORT', ...twoMonths } as const;
  const report = await hospital.call('facility_export', period);
  expect((await hospital.call('facility_export', period)).version).toBe(report.version);
  const stays = await manager.call('facility_stays', { p_org, p_scope: 'PERIOD', ...twoMonths });
  // The stays of a period can include people admitted before it, so only admissions from its first
  // day on are kept.
  const admitted = stays?.filter(({ admitted_at }) => clock.dayOf(admitted_at) >= twoMonths.p_from);
  expect(report.Chiffres).toContainEqual(
    expect.objectContaining({ Indicateur: 'Admissions', Valeur: admitted?.length }),
  );
  // A summary of blanks alone is read back as null.
  await doctor.call('save_activity_report', { ...twoMonths, p_org: null, p_summary: ' ', p_ai: false });
  const [saved] = (await doctor.call('my_activity_reports')) ?? [];
  expect(saved?.summary).toBeNull();
});
