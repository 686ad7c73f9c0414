import type { Tables } from '../../tables';
import type { Caller } from '../caller';
import { callerOf, InvalidToken } from '../credentials';
import type { Wanted } from '../implementation';
import { readJson } from '../read_json';
import { Refusal } from '../refusal';
import { atomically } from '../table';
import type { World } from '../world';
import type { RestRow } from './filters';
import { mustFilterByIdentifiers, mustNameByIdentifiers } from './identifiers';
import { asHeld } from './instants';
import { answerQuery } from './query';
import { RestError } from './rest_error';
import { asStored } from './stored_value';
import { isObject, isWanted } from './wanted_types';

type Answer = (input: unknown, caller: Caller, tables: Tables, world: World) => unknown;
type View = (caller: Caller, tables: Tables, world: World, wanted: Wanted) => RestRow[];

/** The REST interface, below its path. */
export async function answerRest(request: Request, path: string, world: World): Promise<Response> {
  try {
    const caller = callerOf(request, world);
    const [, procedure] = /^rpc\/(\w+)$/.exec(path) ?? [];
    if (procedure) return await callProcedure(request, procedure, caller, world);
    if (request.method === 'GET') return readTable(request, path, caller, world);
    if (request.method === 'POST') return await insertRows(request, path, caller, world);
    throw new RestError(405, 'PGRST117', `Unsupported HTTP method: ${request.method}`);
  } catch (failure) {
    return errorResponse(failure);
  }
}

async function callProcedure(
  request: Request,
  name: string,
  caller: Caller,
  world: World,
): Promise<Response> {
  const schema = request.headers.get('content-profile') ?? 'public';
  const answers = world.capabilities.procedures as Record<string, Answer>;
  const answer = schema === 'app' && Object.hasOwn(answers, name) ? answers[name] : undefined;
  if (!answer) {
    throw new RestError(404, 'PGRST202', `Could not find the function ${schema}.${name} in the schema cache`);
  }
  const params = await jsonOf(request);
  mustNameByIdentifiers(Object(params));
  if (!isWanted(params, 'AppProcedures', name, 'params')) throw wrongType(name);
  const reply = atomically(() => answer(params, caller, world.tables, world)) ?? null;
  if (reply === null) return new Response(null, { status: 204 });
  const stored = asStored(reply);
  return Response.json(world.isTerse ? withoutNulls(stored) : stored);
}

function ofSchema<Entry>(schemas: object, schema: string, table: string): Entry | undefined {
  if (!Object.hasOwn(schemas, schema)) {
    const details = `Only the following schemas are exposed: ${Object.keys(schemas).join(', ')}`;
    throw new RestError(406, 'PGRST106', `Invalid schema: ${schema}`, details);
  }
  const entries = (schemas as Record<string, Record<string, Entry>>)[schema] ?? {};
  return Object.hasOwn(entries, table) ? entries[table] : undefined;
}

function readTable(request: Request, table: string, caller: Caller, world: World): Response {
  const schema = request.headers.get('accept-profile') ?? 'public';
  const view = ofSchema<View>(world.capabilities.views, schema, table);
  if (!view) throw unknownTable(schema, table);
  const query = new URL(request.url).searchParams;
  mustFilterByIdentifiers(query);
  const wanted: Wanted = (column) => /^eq\.(.*)$/s.exec(query.get(column) ?? '')?.[1] ?? null;
  let visible = view(caller, world.tables, world, wanted);
  // Nobody promises an order that wasn't asked for.
  if (!query.has('order')) visible = visible.toReversed();
  return rowsResponse(request, answerQuery(visible, query));
}

async function insertRows(request: Request, table: string, caller: Caller, world: World): Promise<Response> {
  const schema = request.headers.get('content-profile') ?? 'public';
  const { inserts, views } = world.capabilities;
  const insert = ofSchema<Answer>(inserts, schema, table);
  if (!insert) {
    if (!ofSchema(views, schema, table)) throw unknownTable(schema, table);
    throw hiddenFrom(table);
  }
  const input = await jsonOf(request);
  const rows = Array.isArray(input) ? input : [input];
  if (!caller.userId) throw hiddenFrom(table);
  if (!rows.every((row) => isRowOf(schema, table, row))) throw wrongType(table);
  atomically(() => {
    for (const row of rows) insert(row, caller, world.tables, world);
  });
  return new Response(null, { status: 201 });
}

/** It may leave out what the backend has a default for. */
const isRowOf = (schema: string, table: string, row: unknown): boolean =>
  isObject(row) &&
  Object.entries(row).every(([column, value]) => isWanted(value, 'BackendTables', schema, table, column));

const wrongType = (name: string) => new RestError(400, '22P02', `invalid input syntax for ${name}`);

const unknownTable = (schema: string, table: string) =>
  new RestError(404, 'PGRST205', `Could not find the table '${schema}.${table}' in the schema cache`);

const hiddenFrom = (table: string) =>
  new RestError(403, '42501', `new row violates row-level security policy for table "${table}"`);

const withoutNulls = (answer: unknown): unknown =>
  JSON.parse(JSON.stringify(answer, (_key, value) => value ?? undefined));

async function jsonOf(request: Request): Promise<unknown> {
  const body = await request.text();
  try {
    return body === '' ? {} : readJson(body, (_key, value) => asHeld(value));
  } catch {
    throw new RestError(400, 'PGRST102', 'Empty or invalid json');
  }
}

function rowsResponse(request: Request, rows: RestRow[]): Response {
  if (!request.headers.get('accept')?.includes('application/vnd.pgrst.object+json'))
    return Response.json(rows);
  if (rows.length !== 1) {
    const details = `The result contains ${rows.length} rows`;
    throw new RestError(406, 'PGRST116', 'Cannot coerce the result to a single JSON object', details);
  }
  return Response.json(rows[0]);
}

function errorResponse(failure: unknown): Response {
  const error = asRestError(failure);
  const { status, code, message, details } = error;
  return Response.json({ code, message, details, hint: null }, { status });
}

function asRestError(failure: unknown): RestError {
  if (failure instanceof RestError) return failure;
  if (failure instanceof Refusal) return new RestError(400, 'P0001', failure.code);
  if (failure instanceof InvalidToken) {
    return new RestError(401, failure.hasEnded ? 'PGRST303' : 'PGRST301', failure.message);
  }
  // No instant can be made of what was asked for, such as the 45th of a month.
  if (failure instanceof RangeError) return new RestError(400, '22008', 'date/time field value out of range');
  throw failure;
}
