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
