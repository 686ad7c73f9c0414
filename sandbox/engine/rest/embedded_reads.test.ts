import { PostgrestClient } from '@supabase/postgrest-js';
import { expect, test } from 'vitest';
import type { Table } from '../../../contract/table_reads';
import type { RestRow } from './filters';
import { answerQuery } from './query';

interface ParticipantRow {
  call_id: string;
  role: 'CALLER' | 'CALLEE';
  response: string | null;
  calls(): { status: 'RINGING' | 'ENDED'; call_type: string };
}

interface OrderRow {
  id: string;
  category: string;
  items(): ItemRow[];
}
interface ItemRow {
  id: string;
  line_no: number;
  results(): { id: string; value: number | null }[];
}

interface DeviceRow {
  id: string;
  details: { shared: boolean } | null;
  models(): { name: string; maker(): { name: string } } | null;
}

/** A table with these rows, behind the hosted backend's own client. */
function tableOf<Row extends object>(rows: Row[]): Table<Row> {
  const client = new PostgrestClient('http://backend.test', {
    fetch: async (address) =>
      Response.json(answerQuery(rows as RestRow[], new URL(String(address)).searchParams)),
  });
  return client.from('rows') as unknown as Table<Row>;
}

test('one related row, which decides whether the row is there', async () => {
  const participant = (call_id: string, status: 'RINGING' | 'ENDED'): ParticipantRow => ({
    call_id,
    role: 'CALLEE',
    response: null,
    calls: () => ({ status, call_type: 'VIDEO' }),
  });
  const table = tableOf([participant('old', 'ENDED'), participant('new', 'RINGING')]);
  const { data } = await table
    .select('call_id, calls!inner(status, call_type)')
    .eq('role', 'CALLEE')
    .is('response', null)
    .eq('calls.status', 'RINGING')
    .limit(1)
    .throwOnError();
  const found: { call_id: string; calls: { status: 'RINGING' | 'ENDED'; call_type: string } }[] = data;
  expect(found).toEqual([{ call_id: 'new', calls: { status: 'RINGING', call_type: 'VIDEO' } }]);
  // @ts-expect-error
  table.select('call_id, calls!inner(stauts)');
  // @ts-expect-error
  table.select('call_id').eq('calls.stauts', 'RINGING');
});

test('lists of related rows within each other', async () => {
  const table = tableOf<OrderRow>([
    {
      id: 'order',
      category: 'BLOOD',
      items: () => [
        { id: 'first', line_no: 1, results: () => [{ id: 'result', value: 4.2 }] },
        { id: 'second', line_no: 2, results: () => [] },
      ],
    },
  ]);
  const { data } = await table.select('*, items(line_no, results(value))').order('id').throwOnError();
  const found: {
    id: string;
    category: string;
    items: { line_no: number; results: { value: number | null }[] }[];
  }[] = data;
  expect(found).toEqual([
    {
      id: 'order',
      category: 'BLOOD',
      items: [
        { line_no: 1, results: [{ value: 4.2 }] },
        { line_no: 2, results: [] },
      ],
    },
  ]);
  // @ts-expect-error
  table.select('id, items(line_no, results(vaule))');
  // @ts-expect-error
  table.select('id, items');
});

test('one related row that may be missing', async () => {
  const table = tableOf<DeviceRow>([
    {
      id: 'known',
      details: { shared: true },
      models: () => ({ name: 'M2', maker: () => ({ name: 'Kivu' }) }),
    },
    { id: 'unknown', details: null, models: () => null },
  ]);
  const { data } = await table.select('details, models(name, maker(name))').throwOnError();
  expect(data.map(({ models }) => models?.maker.name)).toEqual(['Kivu', undefined]);
  expect(data[1]).toEqual({ details: null, models: null });
  // @ts-expect-error
  data[0]?.models.name;
});
