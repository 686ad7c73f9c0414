import type { AnswerOf, AppProcedures, ParamsOf } from '../../../contract/backend';
import { loadOnce } from '../platform/late_files';
import { isOffline } from '../platform/network';
import { withTimeLimit } from '../platform/time_limit';
import type { BackendClient } from './client';

/** Loads and sets up the backend's client, once. */
export const initialiseBackend = loadOnce(async () => (await import('./client')).createBackendClient());

/** How long a request waits for the client's own file. Without a network it comes from this phone or not at all. */
const longestWait = () => (isOffline() ? 3_000 : 20_000);

export const readBackendClient = (): Promise<BackendClient> =>
  withTimeLimit(initialiseBackend(), longestWait());

let isRepeatable = false;

/**
 * What is asked for at once while this runs may arrive twice, so that a browser may send it again by itself: it only
 * reads, or the backend knows it again. Whatever else is called waits until the way to the backend is known to be open.
 */
export function repeatable<Answer>(ask: () => Answer): Answer {
  isRepeatable = true;
  try {
    return ask();
  } finally {
    isRepeatable = false;
  }
}

/** Also an object that was made elsewhere may hold no parameter that the procedure doesn't know. */
type Arguments<Params, Given> = [Params] extends [undefined]
  ? []
  : [params: Params & { [Each in keyof Given]: Each extends keyof Params ? unknown : never }];

/** Calls a remote procedure of the schema "app". */
export async function callAppRpc<Name extends keyof AppProcedures, Given = object>(
  name: Name,
  ...[params]: Arguments<ParamsOf<AppProcedures[Name]>, Given>
): Promise<AnswerOf<AppProcedures[Name]>> {
  const client = isRepeatable ? 'repeatable' : 'rest';
  const { [client]: rest } = await readBackendClient();
  // The names and shapes are checked against the contract above; the client needn't know them again.
  const anyRest = rest as unknown as {
    schema(name: string): {
      rpc(name: string, params?: object): PromiseLike<{ data: unknown; error: Error | null }>;
    };
  };
  // What an answer has left out comes back as undefined, and would be missing here as well.
  const asked = params && JSON.parse(JSON.stringify(params, (_key, value) => value ?? null));
  const { data, error } = await anyRest.schema('app').rpc(name, asked);
  if (error) throw error;
  return data as AnswerOf<AppProcedures[Name]>;
}

export function mustBeText(answer: unknown): string {
  if (typeof answer !== 'string') throw new TypeError('The answer is not a text');
  return answer;
}
