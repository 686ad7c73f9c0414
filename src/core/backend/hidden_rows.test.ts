import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noticeHiddenRows } from './hidden_rows';

let now = 0;
let slept = 0;
beforeEach(() => {
  now = 1000;
  slept = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  vi.spyOn(Date, 'now').mockImplementation(() => now + slept);
  vi.stubGlobal('localStorage', { getItem: () => '{"user":{"id":"mother"}}' });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const hidden = [
  ['no rows', 'GET', () => Response.json([])],
  ['no single row', 'GET', () => Response.json({ code: 'PGRST116' }, { status: 406 })],
  [
    'no right to add one',
    'POST',
    () => Response.json({ message: 'new row violates row-level security policy' }, { status: 403 }),
  ],
  [
    'no such file',
    'POST',
    () =>
      Response.json({ statusCode: '404', error: 'not_found', message: 'Object not found' }, { status: 400 }),
  ],
  [
    'no right to store a file',
    'POST',
    () =>
      Response.json(
        { statusCode: '403', message: 'new row violates row-level security policy' },
        { status: 400 },
      ),
  ],
] as const;

test.each(hidden)('%s: whoever the backend no longer knows is told so', async (_what, method, answer) => {
  const ask = noticeHiddenRows(
    async () => answer(),
    async () => false,
  );
  expect(await (await ask('/allergies', { method })).json()).toMatchObject({ message: 'AUTH_REQUIRED' });
});

test('what opens a page together is asked about once, and what is looked at all the time once a minute', async () => {
  const isKnown = vi.fn(async () => true);
  const ask = noticeHiddenRows(async () => Response.json([]), isKnown);
  const read = async (address: string) => expect(await (await ask(address)).json()).toEqual([]);
  await Promise.all(['/allergies', '/calls', '/medications'].map(read));
  expect(isKnown).toHaveBeenCalledTimes(1);
  now += 4000;
  await read('/calls');
  expect(isKnown).toHaveBeenCalledTimes(1);
  await read('/hospitalizations');
  expect(isKnown).toHaveBeenCalledTimes(2);
  now += 60_000;
  await read('/calls');
  expect(isKnown).toHaveBeenCalledTimes(3);
  // A phone that sleeps counts nothing, and its clock may be turned back.
  for (const [times, change] of [3_600_000, -86_400_000].entries()) {
    now += 1000;
    slept += change;
    await read('/calls');
    expect(isKnown).toHaveBeenCalledTimes(4 + times);
  }
});

test('an empty answer is none when nobody can say whether it is true', async () => {
  const ask = noticeHiddenRows(
    async () => Response.json([]),
    async () => {
      throw new TypeError('Failed to fetch');
    },
  );
  await expect(ask('/allergies')).rejects.toThrow('Failed to fetch');
});

test('rows, lists of procedures and what visitors read need no second question', async () => {
  const isKnown = vi.fn(async () => false);
  const ask = noticeHiddenRows(
    async (address) => Response.json(address === '/rows' ? [{ id: 1 }] : []),
    isKnown,
  );
  await ask('/rows');
  await ask('/rpc/my_inbox', { method: 'POST' });
  vi.stubGlobal('localStorage', { getItem: () => null });
  await ask('/geo_zones');
  expect(isKnown).not.toHaveBeenCalled();
});
