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

type Arguments<Name extends keyof AppProcedures> =
  ParamsOf<AppProcedures[Name]> extends undefined ? [] : [params: ParamsOf<AppProcedures[Name]>];

/** Calls a remote procedure of the schema "app". */
export async function callAppRpc<Name extends keyof AppProcedures>(
  name: Name,
  ...[params]: Arguments<Name>
): Promise<AnswerOf<AppProcedures[Name]>> {
  const { rest } = await readBackendClient();
  // The names and shapes are checked against the contract above; the client needn't know them again.
  const anyRest = rest as unknown as {
    schema(name: string): {
      rpc(name: string, params?: object): PromiseLike<{ data: unknown; error: Error | null }>;
    };
  };
  const { data, error } = await anyRest.schema('app').rpc(name, params);
  if (error) throw error;
  return data as AnswerOf<AppProcedures[Name]>;
}
