import { PostgrestClient } from '@supabase/postgrest-js';
import { expect, test } from 'vitest';
import { answerQuery } from './query';

const rows = [
  {
    id: 1,
    name: 'Équateur',
    level: 'PROVINCE',
    seen_at: '2030-01-01T10:00:00.000Z',
    note: null,
    calls: () => [],
  },
  {
    id: 2,
    name: 'Goma',
    level: 'CITY',
    seen_at: '2030-01-02T10:00:00.000Z',
    note: 'a,b (c)',
    calls: () => [{ status: 'ENDED' }],
  },
  {
    id: 3,
    name: 'Kasaï',
    level: 'PROVINCE',
    seen_at: null,
    note: '50 %',
    calls: () => [{ status: 'RINGING' }, { status: 'ENDED' }],
  },
];

/** The hosted backend's own client writes the queries; only the way to the server is cut short. */
const client = new PostgrestClient('http://backend.test', {
  fetch: async (address) => {
    try {
      return Response.json(answerQuery(rows, new URL(String(address)).searchParams));
    } catch (failure) {
      return Response.json({ message: String(failure) }, { status: 400 });
    }
  },
});
const all = (columns = 'id') => client.from('rows').select(columns);

test.each([
  ['eq', all().eq('name', 'Goma'), [2]],
  ['eq with a number', all().eq('id', 3), [3]],
  ['neq, which empty values never meet', all().neq('note', '50 %'), [2]],
  ['in, with commas and brackets in a value', all().in('note', ['a,b (c)', 'x']), [2]],
  ['in, of nothing', all().in('id', []), []],
  ['is null', all().is('note', null), [1]],
  ['is not null', all().not('note', 'is', null), [2, 3]],
  ['lt on instants written differently', all().lt('seen_at', '2030-01-02T10:00:00+00:00'), [1]],
  ['gte', all().gte('id', 2), [2, 3]],
  ['ilike', all().ilike('name', '%GO%'), [2]],
  ['like', all().like('name', 'go%'), []],
  ['like, with a pattern that fits nowhere', all().like('name', `%${'%a'.repeat(30)}%b`), []],
  ['like, with a sign that stands for itself', all().like('note', '%\\%'), [3]],
  ['several conditions', all().eq('level', 'PROVINCE').gt('id', 1), [3]],
  ['or, with a group inside', all().or('id.eq.1,and(level.eq.PROVINCE,note.like.50*)'), [1, 3]],
  ['a condition on related rows', all('id,calls!inner(status)').eq('calls.status', 'RINGING'), [3]],
  ['descending order', all().order('name', { ascending: false }), [3, 2, 1]],
  ['empty values last', all().order('seen_at', { ascending: false, nullsFirst: false }), [2, 1, 3]],
  [
    'empty values first, as they come in a descending order',
    all().order('seen_at', { ascending: false }),
    [3, 2, 1],
  ],
  ['a second column for ties', all().order('level').order('id', { ascending: false }), [2, 3, 1]],
  ['a range', all().order('id').range(1, 1), [2]],
])('%s', async (_name, query, ids) => {
  const { data, error } = await query;
  expect(error).toBeNull();
  expect((data as unknown as { id: number }[]).map(({ id }) => id)).toEqual(ids);
});

test('related rows come under their name, and only those that were asked for', async () => {
  const { data } = await all('label:name, calls(status)').eq('calls.status', 'ENDED').gte('id', 2);
  expect(data).toEqual([
    { label: 'Goma', calls: [{ status: 'ENDED' }] },
    { label: 'Kasaï', calls: [{ status: 'ENDED' }] },
  ]);
});

test.each([
  ['an unknown column is selected', all('naem'), 'column naem does not exist'],
  ['related rows are read as a column', all('calls'), 'column calls does not exist'],
  ['an unknown column orders a single row', all().eq('id', 1).order('naem'), 'column naem does not exist'],
  ['an unknown column is compared', all().eq('naem', 'Goma'), 'column naem does not exist'],
  [
    'a relation is compared but not selected',
    all().eq('calls.status', 'ENDED'),
    "'calls' is not an embedded",
  ],
])('%s: an error, not a wrong answer', async (_name, query, message) => {
  expect((await query).error?.message).toContain(message);
});
