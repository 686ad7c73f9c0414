import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MenstrualFlow } from '../../contract/maternity/cycle';
import { addDays } from '../engine/days';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';

/** Midnight may come meanwhile. */
const start = Date.now();
const today = new Date(start + 3_600_000).toISOString().slice(0, 10);

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => start });
});
afterAll(() => sandbox.close());

/** A period by how many days ago it began, and how many days it took. */
type Logged = [daysAgo: number, length: number, flow?: MenstrualFlow];

async function report(logged: Logged[], months = 6) {
  const woman = await signedInDevice(sandbox, 'patient');
  const known = await woman.call('cycle_report', { p_months: months });
  for (const { day } of known?.days ?? [])
    await woman.call('set_menstrual_day', { p_day: day, p_on: false, p_flow: null, p_pain: false });
  for (const [daysAgo, length, p_flow = 'MEDIUM'] of logged)
    for (let day = 0; day < length; day++) {
      const p_day = addDays(today, day - daysAgo);
      await woman.call('set_menstrual_day', { p_day, p_on: true, p_flow, p_pain: false });
    }
  return woman.call('cycle_report', { p_months: months });
}

test('what is expected follows from the periods of the chosen months, and every logged day stays', async () => {
  const regular: Logged[] = [
    [150, 5],
    [121, 5],
    [93, 4],
    [64, 5],
    [35, 5],
    [7, 5],
  ];
  expect(await report(regular)).toMatchObject({
    avg_cycle: 29,
    avg_period: 5,
    shortest: 28,
    longest: 29,
    next_start: addDays(today, 22),
    next_end: addDays(today, 26),
    ovulation: addDays(today, 8),
    fertile_start: addDays(today, 3),
    fertile_end: addDays(today, 9),
    flags: [],
    recommendations: ['recoRegular', 'recoNotContraception'],
  });
  const short = await report(regular, 2);
  expect(short?.days).toHaveLength(29);
  expect(short?.periods).toEqual([
    { start: addDays(today, -35), end: addDays(today, -31), length: 5, cycle: 28 },
    { start: addDays(today, -7), end: addDays(today, -3), length: 5, cycle: null },
  ]);
  expect(short?.avg_cycle).toBe(28);
});

test.each<[what: string, logged: Logged[], flags: string[], recommendations: string[]]>([
  ['nothing yet', [], [], ['recoStartLogging']],
  ['one period', [[10, 4]], [], ['recoMoreData', 'recoNotContraception']],
  [
    'one cycle',
    [
      [38, 4],
      [10, 4],
    ],
    [],
    ['recoStartLogging', 'recoNotContraception'],
  ],
  [
    'short',
    [
      [62, 4],
      [34, 4],
      [12, 4],
    ],
    ['SHORT_CYCLE 22/24'],
    ['recoSeeDoctor', 'recoNotContraception'],
  ],
  [
    'long',
    [
      [83, 4],
      [43, 4],
      [4, 4],
    ],
    ['LONG_CYCLE 40/38'],
    ['recoSeeDoctor', 'recoNotContraception'],
  ],
  [
    'irregular',
    [
      [70, 4],
      [45, 4],
      [9, 4],
    ],
    ['IRREGULAR 11/7'],
    ['recoSeeDoctor', 'recoNotContraception'],
  ],
  [
    'bleeding long',
    [[20, 10]],
    ['LONG_PERIOD 10/8'],
    ['recoMoreData', 'recoSeeDoctor', 'recoAnemia', 'recoNotContraception'],
  ],
  [
    'bleeding heavily',
    [[20, 3, 'HEAVY']],
    ['HEAVY_FLOW 3/2'],
    ['recoMoreData', 'recoSeeDoctor', 'recoAnemia', 'recoNotContraception'],
  ],
  ['a day late', [[29, 4]], ['LATE 1/0'], ['recoMoreData', 'recoPregnancyTest', 'recoNotContraception']],
  [
    'none for long',
    [[100, 4]],
    ['NO_PERIOD 97/90'],
    ['recoMoreData', 'recoSeeDoctor', 'recoPregnancyTest', 'recoNotContraception'],
  ],
])('%s', async (_what, logged, flags, recommendations) => {
  const answer = await report(logged);
  expect(answer?.flags?.map(({ code, value, limit }) => `${code} ${value}/${limit}`)).toEqual(flags);
  expect(answer?.recommendations).toEqual(recommendations);
});

test('nobody logs a day that is still to come', async () => {
  await expect(report([[-3, 1]])).rejects.toThrow('MEASURED_AT_OUT_OF_RANGE');
});
