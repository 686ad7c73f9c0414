import type { Tables } from '../tables';
import type { Caller } from './caller';
import { callerOf, InvalidToken } from './credentials';
import { readJson } from './read_json';
import { Refusal } from './refusal';
import { RestError } from './rest/rest_error';
import { isWanted } from './rest/wanted_types';
import { atomically } from './table';
import type { World } from './world';

type Answer = (asked: object, caller: Caller, tables: Tables, world: World) => unknown;

/** `POST /calls/{id}/join` as a pattern whose groups are the parts; it may end in `?q={text}`. */
function patternOf(line: string): RegExp {
  const source = line
    .split(/(\{\w+\})/)
    .map((piece) => {
      const name = /^\{(\w+)\}$/.exec(piece)?.[1];
      return name ? `(?<${name}>[^/?&]*)` : piece.replace(/[.?+*]/g, '\\$&');
    })
    .join('');
  return new RegExp(`^${source}$`);
}

/** The operator's own HTTP API, below its path. */
export async function answerService(request: Request, path: string, world: World): Promise<Response> {
  const { search } = new URL(request.url);
  try {
    for (const [line, answer] of Object.entries<Answer>({ ...world.capabilities.requests })) {
      const match = patternOf(line).exec(`${request.method} /${path}${search}`);
      if (!match) continue;
      const caller = callerOf(request, world);
      const entries = Object.entries(match.groups ?? {});
      const parts = Object.fromEntries(entries.map(([name, text]) => [name, decodeURIComponent(text)]));
      const body = await bodyOf(request);
      if (!isWanted(body, 'ServiceRequests', line, 'body')) throw new Refusal('INVALID_JSON');
      const reply = atomically(() => answer({ body, parts }, caller, world.tables, world));
      return reply === null || reply === undefined
        ? new Response(null, { status: 204 })
        : Response.json(reply);
    }
    return Response.json({ error: 'NOT_FOUND' }, { status: 404 });
  } catch (failure) {
    if (failure instanceof InvalidToken) return Response.json({ error: 'AUTH_REQUIRED' }, { status: 401 });
    if (failure instanceof Refusal || failure instanceof RestError)
      return Response.json({ error: failure.code }, { status: failure.status });
    if (failure instanceof RangeError) return Response.json({ error: 'INVALID_JSON' }, { status: 400 });
    throw failure;
  }
}

async function bodyOf(request: Request): Promise<unknown> {
  const bytes = new Uint8Array(await request.arrayBuffer());
  if (!request.headers.get('content-type')?.startsWith('application/json')) return bytes;
  try {
    return readJson(new TextDecoder().decode(bytes));
  } catch {
    throw new Refusal('INVALID_JSON');
  }
}
