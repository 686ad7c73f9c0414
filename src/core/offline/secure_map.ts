import { type JsonMap, toJsonMapOrNull } from '../backend/json_map';
import type { StorageName } from '../platform/kept_names';
import { readAllSecure, readSecure, writeSecure } from '../platform/secure_storage';

export const writeSecureMap = (name: StorageName, map: object): Promise<void> =>
  writeSecure(name, JSON.stringify(map));

function mapIn(text: string | null): JsonMap | null {
  try {
    return toJsonMapOrNull(JSON.parse(text || 'null'));
  } catch {
    return null;
  }
}

/** Null when there is none, and when nobody can read it any more. */
export const readSecureMap = async (name: StorageName): Promise<JsonMap | null> =>
  mapIn(await readSecure(name).catch(() => null));

/** Those of all names that begin like this. */
export const readAllSecureMaps = async (prefix: string): Promise<JsonMap[]> =>
  (await readAllSecure(prefix)).map(mapIn).filter((map) => map != null);
