import type { QueryFunctionContext } from '@tanstack/react-query';
import type { JsonMap } from '../backend/json_map';
import { signedInUserId } from '../backend/stored_session';
import type { KeptName } from '../platform/kept_names';
import { deleteSecure } from '../platform/secure_storage';
import { readSecureMap, writeSecureMap } from './secure_map';

/** One thing that this phone keeps for whoever is signed in. The next person's takes its place. */
export const keptForOne = (name: KeptName) => ({
  keep: (map: object): Promise<void> => writeSecureMap(name, { ...map, userId: signedInUserId() }),

  /** Null when there is none of hers. */
  async recall(): Promise<JsonMap | null> {
    const kept = await readSecureMap(name);
    return kept?.userId === signedInUserId() ? kept : null;
  },

  /** Best effort: what stays is out of date, and nobody else gets it. */
  forget: (): Promise<void> => deleteSecure(name).catch(() => {}),
});

/**
 * The function of a query for what every start needs, and what this phone remembers without a network. That still counts
 * as unread, and is read once it can be.
 */
export function remembered<Data>(
  name: KeptName,
  ask: () => Promise<unknown>,
  parse: (answer: unknown) => Data,
) {
  const kept = keptForOne(name);
  return async ({ client, queryKey }: QueryFunctionContext): Promise<Data> => {
    try {
      const answer = await ask();
      if (answer) void kept.keep({ answer }).catch(() => {});
      return parse(answer);
    } catch (failure) {
      if (client.getQueryData(queryKey) === undefined) {
        const known = (await kept.recall().catch(() => null))?.answer;
        if (known) client.setQueryData(queryKey, parse(known));
      }
      throw failure;
    }
  };
}
