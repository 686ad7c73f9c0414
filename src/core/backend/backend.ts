import type { AnswerOf, AppProcedures, ParamsOf } from '../../../contract/backend';
import type { BackendClient } from './client';

let client: Promise<BackendClient> | null = null;

/** Loads and sets up the backend's client, once. */
export function initialiseBackend(): Promise<BackendClient> {
  client ??= import('./client').then(
    ({ createBackendClient }) => createBackendClient(),
    (failure) => {
      client = null;
      throw failure;
    },
  );
  return client;
}

export const readBackendClient = initialiseBackend;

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
