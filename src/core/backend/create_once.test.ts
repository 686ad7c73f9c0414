import { QueryClient } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { compareClock } from '../state/server_clock';
import { createOnce } from './create_once';

afterEach(() => vi.useRealTimers());

/** The list shows only what stands before a comma. */
const shownOf = (sent: string) => sent.split(',')[0] ?? '';

/** A list of allergies on the other side of a line that can swallow answers. */
function start(known: string[]) {
  const stored = [...known];
  const line = { loses: 'nothing' as 'nothing' | 'request' | 'answer' };
  const holders = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const list = { queryKey: ['allergies'], queryFn: async () => [...stored] };
  const save = createOnce({
    holders,
    list,
    rowsOf: (rows) => rows,
    isSame: (row, sent: string) => row === shownOf(sent),
    async create(sent) {
      if (line.loses !== 'request') stored.push(shownOf(sent));
      if (line.loses !== 'nothing') throw new TypeError('Failed to fetch');
    },
  });
  const tryTo = async (sent: string, loses: typeof line.loses) => {
    line.loses = loses;
    return save(sent).then(
      () => 'saved',
      (failure) => failure.kind ?? 'lost',
    );
  };
  return { stored, tryTo };
}

test('what arrived without an answer is not created again, also where the same stood there before', async () => {
  const { stored, tryTo } = start(['Arachide']);
  expect(await tryTo('Arachide', 'request')).toBe('lost');
  expect(await tryTo('Arachide', 'answer')).toBe('lost');
  expect(await tryTo('Arachide', 'nothing')).toBe('saved');
  expect(stored).toEqual(['Arachide', 'Arachide']);
  expect(await tryTo('Arachide', 'nothing')).toBe('saved');
  expect(stored).toHaveLength(3);
});

test('what was saved before doesn’t pass for the same once more, though nobody has read the list since', async () => {
  const { stored, tryTo } = start([]);
  expect(await tryTo('Pouls 140', 'nothing')).toBe('saved');
  expect(await tryTo('Pouls 140', 'request')).toBe('lost');
  expect(await tryTo('Pouls 140', 'nothing')).toBe('saved');
  expect(stored).toHaveLength(2);
});

test('who changes what had arrived is told that only the first form is saved', async () => {
  const { stored, tryTo } = start([]);
  expect(await tryTo('Arachid', 'answer')).toBe('lost');
  expect(await tryTo('Arachide', 'nothing')).toBe('savedWithoutChanges');
  expect(stored).toEqual(['Arachid']);

  const other = start([]);
  expect(await other.tryTo('Lait, grave', 'answer')).toBe('lost');
  expect(await other.tryTo('Lait, léger', 'nothing')).toBe('savedWithoutChanges');
  expect(await other.tryTo('Lait, grave', 'nothing')).toBe('saved');
  expect(other.stored).toEqual(['Lait']);
});

test('what was created is known by its identifier, whatever has become of an equal one since', async () => {
  const invoices = [{ id: 'A', amount: 15, isDraft: true }];
  let isCut = true;
  const holders = new QueryClient();
  const save = createOnce({
    holders,
    list: { queryKey: ['invoices'], queryFn: async () => invoices.map((row) => ({ ...row })) },
    rowsOf: (rows) => rows,
    isSame: (row, amount: number) => row.isDraft && row.amount === amount,
    async create(amount) {
      const id = String.fromCharCode(65 + invoices.length);
      invoices.unshift({ id, amount, isDraft: true });
      if (isCut) throw new TypeError('Failed to fetch');
      return { id };
    },
  });
  await expect(save(15)).rejects.toThrow();
  // A colleague sends the one that was there before.
  Object.assign(invoices[1] ?? {}, { isDraft: false });
  expect(await save(15)).toMatchObject({ id: 'B' });
  expect(holders.getQueryData(['invoices'])).toHaveLength(2);
  isCut = false;
  expect(await save(15)).toEqual({ id: 'C' });
  expect(invoices).toHaveLength(3);
});

/** Notes in a list that can hang; each row has its time if `isTimed`. */
function startHanging(isTimed: boolean) {
  type Note = (typeof stored)[number];
  const stored = [{ text: 'Vue ce matin', at: new Date(Date.now() - 3_600_000).toISOString() }];
  const line = { hangs: false, isCut: false };
  const holders = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const save = createOnce({
    holders,
    list: {
      queryKey: ['notes'],
      queryFn: () => (line.hangs ? new Promise<Note[]>(() => {}) : Promise.resolve([...stored])),
    },
    rowsOf: (rows) => rows,
    isSame: (row: Note, text: string) => row.text === text,
    ...(isTimed && { madeAt: (row: Note) => row.at }),
    async create(text) {
      stored.push({ text, at: new Date().toISOString() });
      if (line.isCut) throw new TypeError('Failed to fetch');
    },
  });
  return { stored, line, save };
}

test('a list that hangs holds a first try back for five seconds, and the next equal one until it is read', async () => {
  vi.useFakeTimers();
  const { stored, line, save } = startHanging(false);
  await save('Dort');
  line.hangs = true;
  const other = save('Mange');
  await vi.advanceTimersByTimeAsync(4_900);
  expect(stored).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(200);
  await other;
  expect(stored).toHaveLength(3);
  void save('Mange');
  await vi.advanceTimersByTimeAsync(30_000);
  expect(stored).toHaveLength(3);
});

test('what the backend files under its own time waits for no list, and is known again by that time', async () => {
  vi.useFakeTimers();
  compareClock(new Response(null, { headers: { date: new Date().toUTCString() } }));
  const { stored, line, save } = startHanging(true);
  Object.assign(line, { hangs: true, isCut: true });
  await expect(save('Vue ce matin')).rejects.toThrow();
  expect(stored).toHaveLength(2);
  line.hangs = false;
  expect(await save('Vue ce matin')).toBe(stored[1]);
  expect(stored).toHaveLength(2);
});
