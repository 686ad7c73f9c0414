import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { answerCallValidation, CallService } from './call_service/call_service';
import { answerAppFile } from './engine/app_files';
import { answerAuth } from './engine/auth/auth_api';
import { Clock } from './engine/clock';
import { filesFolder, openTables } from './engine/data_file';
import { symptomFor } from './engine/illness';
import { answerOperator } from './engine/operator/operator_page';
import { NoAnswer } from './engine/refusal';
import { answerRest } from './engine/rest/rest_api';
import { answerService } from './engine/service_api';
import { FileStore } from './engine/storage/file_store';
import { answerStorage } from './engine/storage/storage_api';
import { tooLarge } from './engine/storage/storage_refusal';
import { World } from './engine/world';
import * as everything from './everything';
import { answerPush } from './push/push_delivery';
import { createTables } from './tables';

const largestFile = 50 * 1_048_576;
const largestText = 1_048_576;

export interface SandboxOptions {
  /** Any free port when none is given. */
  port?: number;
  /** Without it the data lives in memory only. */
  dataFile?: string;
  /** Begins anew although there is data. */
  fresh?: boolean;
  /** The built application. */
  appFolder?: string;
  /** Leaves out of answers what is null, as the hosted backend may. */
  isTerse?: boolean;
  /** The current time in milliseconds, for tests that travel. */
  now?: () => number;
}

export interface Sandbox {
  url: string;
  close(): Promise<void>;
}

type Answer = (request: Request, path: string, world: World) => Response | Promise<Response>;

const services: [prefix: string, answer: Answer][] = [
  ['/backend/auth/v1/', answerAuth],
  ['/backend/rest/v1/', answerRest],
  ['/backend/storage/v1/', answerStorage],
  ['/api/', answerService],
  ['/push/', answerPush],
  ['/rtc/', answerCallValidation],
];

export async function startSandbox(options: SandboxOptions = {}): Promise<Sandbox> {
  const { port = 0, dataFile, fresh, appFolder, isTerse = false, now } = options;
  // The port comes first: while another sandbox holds it, its data must stay as it is.
  const server = createServer();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, '127.0.0.1', resolve);
  });
  const { tables, isNew, close: closeTables } = openTables(createTables(), dataFile, fresh);
  const files = new FileStore(tables, dataFile && filesFolder(dataFile));
  const { port: actualPort } = server.address() as AddressInfo;
  const address = `127.0.0.1:${actualPort}`;
  const world = new World(everything, tables, new Clock(now), files, `ws://${address}`);
  world.isTerse = isTerse;
  if (isNew) everything.sowSeeds(world);
  const calls = new CallService(server, world);
  const routines = setInterval(() => everything.goOn(world), 60_000);

  server.on('request', async (incoming, outgoing) => {
    try {
      const request = await requestOf(incoming);
      const response = request ? await answer(request, world, appFolder) : tooLarge().reply;
      await send(response, outgoing);
    } catch (failure) {
      // The client went away in the middle of its request.
      if (!incoming.complete || failure instanceof NoAnswer) return;
      console.error(failure);
      await send(Response.json({ message: 'Internal error' }, { status: 500, headers: openToAll }), outgoing);
    }
  });
  return {
    url: `http://${address}`,
    async close() {
      clearInterval(routines);
      calls.close();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
      closeTables();
    },
  };
}

const openToAll = {
  'access-control-allow-origin': '*',
  'access-control-expose-headers': 'x-supabase-api-version, content-range, date',
};

async function answer(request: Request, world: World, appFolder?: string): Promise<Response> {
  const { pathname } = new URL(request.url);
  for (const [prefix, service] of services) {
    if (!pathname.startsWith(prefix)) continue;
    const response = isPreflight(request)
      ? preflightResponse(request)
      : (missingKey(request, pathname) ??
        (await symptomFor(request.url, world)) ??
        (await service(request, pathname.slice(prefix.length), world)));
    const headers = new Headers(response.headers);
    for (const [name, value] of Object.entries(openToAll)) headers.set(name, value);
    headers.set('date', new Date(world.clock.milliseconds()).toUTCString());
    return new Response(response.body, { status: response.status, headers });
  }
  if (/^\/operator(\/|$)/.test(pathname)) return answerOperator(request, world);
  if (appFolder) return answerAppFile(request, appFolder);
  return new Response('Not found', { status: 404 });
}

const isPreflight = (request: Request): boolean =>
  request.method === 'OPTIONS' && request.headers.has('access-control-request-method');

/** All that the authentication service lets a page of another origin send. */
const authHeaders = 'accept, apikey, authorization, content-type, x-client-info, x-supabase-api-version';

const preflightResponse = (request: Request): Response =>
  new Response(null, {
    status: 204,
    headers: {
      'access-control-allow-methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
      'access-control-allow-headers': request.url.includes('/auth/v1/')
        ? authHeaders
        : (request.headers.get('access-control-request-headers') ?? '*'),
      'access-control-max-age': '7200',
    },
  });

/** The hosted backend lets nothing in without a project's key but links, which people open in a browser. */
function missingKey(request: Request, pathname: string): Response | null {
  const isLink =
    ['GET', 'HEAD'].includes(request.method) &&
    /^\/backend\/(auth\/v1\/verify|storage\/v1\/object\/sign\/)/.test(pathname);
  if (!pathname.startsWith('/backend/') || isLink || request.headers.get('apikey')) return null;
  const hint = 'No `apikey` request header or url param was found.';
  return Response.json({ message: 'No API key found in request', hint }, { status: 401 });
}

/** Nothing when the body is larger than anything that the application may send. */
async function requestOf(incoming: IncomingMessage): Promise<Request | null> {
  const { method = 'GET', url = '/' } = incoming;
  const isJson = incoming.headers['content-type']?.startsWith('application/json');
  const largestBody = !isJson && /^\/(api|backend\/storage)\//.test(url) ? largestFile : largestText;
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of incoming) {
    size += chunk.length;
    if (size <= largestBody) chunks.push(chunk);
  }
  if (size > largestBody) return null;
  const headers = new Headers();
  for (const [name, value] of Object.entries(incoming.headers)) headers.set(name, String(value));
  // Where it comes from, as a gateway names it.
  if (!headers.has('x-forwarded-for')) headers.set('x-forwarded-for', incoming.socket.remoteAddress ?? '');
  const body = method === 'GET' || method === 'HEAD' ? undefined : Buffer.concat(chunks);
  return new Request(`http://${incoming.headers.host ?? 'localhost'}${url}`, {
    method,
    headers,
    body,
  });
}

async function send(response: Response, outgoing: ServerResponse): Promise<void> {
  outgoing.statusCode = response.status;
  outgoing.setHeaders(response.headers);
  outgoing.end(Buffer.from(await response.arrayBuffer()));
}
