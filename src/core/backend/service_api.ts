import type { ServiceRequests } from '../../../contract/backend';
import { BackendException } from '../errors/backend_exception';
import { untilNothingIsUrgent } from '../platform/network';
import { callAppRpc, readBackendClient } from './backend';
import { fetchOnce } from './fetch_once';
import { type JsonMap, jsonMapOrEmpty } from './json_map';
import { forNobodyElse } from './live_token';
import { mustBeOwnAnswer } from './own_answer';
import { backendSettings } from './settings';

const timeLimit = 20_000;

type Filled<Path extends string> = Path extends `${infer Start}{${string}}${infer End}`
  ? `${Start}${string}${Filled<End>}`
  : Path;

type PathsOf<Method extends string> = {
  [Request in keyof ServiceRequests & string]: Request extends `${Method} ${infer Path}`
    ? Filled<Path>
    : never;
}[keyof ServiceRequests & string];

type RequestTo<Method extends string, Path extends string> = {
  [Request in keyof ServiceRequests & string]: Request extends `${Method} ${infer Pattern}`
    ? Path extends Filled<Pattern>
      ? ServiceRequests[Request]
      : never
    : never;
}[keyof ServiceRequests & string];

type BodyOf<Request> = Request extends { body: infer Body } ? [body: Body] : [];
type ReplyOf<Request> = Request extends { answer: infer Answer } ? Answer : never;

async function answerOf(reply: Response): Promise<JsonMap> {
  const text = await reply.text();
  try {
    return text === '' ? {} : jsonMapOrEmpty(JSON.parse(text));
  } catch {
    // The page of something on the way.
    throw new TypeError('Failed to fetch');
  }
}

/** One request to the operator's HTTP API in the name of whoever is signed in. */
async function askService(
  method: 'GET' | 'POST',
  path: string,
  content?: { type: string; body: BodyInit },
): Promise<JsonMap> {
  const hers = forNobodyElse();
  const { accessToken } = await readBackendClient();
  await untilNothingIsUrgent();
  const token = await hers(accessToken());
  if (!token) throw new BackendException(401, 'AUTH_REQUIRED');

  const send = (present: string) =>
    fetchOnce(backendSettings().serviceUrl + path, {
      method,
      headers: { Authorization: `Bearer ${present}`, ...(content && { 'Content-Type': content.type }) },
      body: content?.body,
      signal: AbortSignal.timeout(timeLimit),
    });
  let reply = await send(token);
  if (reply.status === 401) {
    // Asking the database renews a token that has ended earlier than this phone believes.
    await callAppRpc('current_user_id');
    const renewed = await hers(accessToken());
    if (renewed && renewed !== token) reply = await send(renewed);
  }
  const answer = await hers(answerOf(reply));
  if (reply.status < 400) return answer;
  if (answer.error === undefined) mustBeOwnAnswer(reply);
  const code = answer.error ?? `HTTP_${reply.status}`;
  if (typeof code !== 'string') throw new TypeError('The error code is not a text');
  throw new BackendException(reply.status, code);
}

export const callServiceApi = (method: 'GET' | 'POST', path: string, body?: unknown): Promise<JsonMap> =>
  askService(
    method,
    path,
    body === undefined ? undefined : { type: 'application/json', body: JSON.stringify(body) },
  );

/** Sends 16-bit samples of one channel, 16000 a second. */
export const postServiceAudio = (path: PathsOf<'POST'>, sound: Uint8Array<ArrayBuffer>): Promise<JsonMap> =>
  askService('POST', path, { type: 'audio/l16;rate=16000;channels=1', body: sound });

export const postServiceApi = async <Path extends PathsOf<'POST'>>(
  path: Path,
  ...[body]: BodyOf<RequestTo<'POST', Path>>
) => (await callServiceApi('POST', path, body)) as ReplyOf<RequestTo<'POST', Path>>;

export const getServiceApi = async <Path extends PathsOf<'GET'>>(path: Path) =>
  (await callServiceApi('GET', path)) as ReplyOf<RequestTo<'GET', Path>>;

/** Reads what the operator tells everybody, also those who aren't signed in. */
export async function getPublicServiceApi<Path extends PathsOf<'GET'>>(path: Path) {
  const asked = fetch(backendSettings().serviceUrl + path, { signal: AbortSignal.timeout(timeLimit) });
  const reply = mustBeOwnAnswer(await asked);
  if (reply.status !== 200) throw new BackendException(reply.status, `HTTP_${reply.status}`);
  return (await reply.json()) as ReplyOf<RequestTo<'GET', Path>>;
}
