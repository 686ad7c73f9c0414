import { type JsonMap, toJsonMapOrNull } from '../backend/json_map';
import { readAllSecure, readSecure, writeSecure } from '../platform/secure_storage';

export const writeSecureMap = (name: string, map: object): Promise<void> =>
  writeSecure(name, JSON.stringify(map));

function mapIn(text: string | null): JsonMap | null {
  try {
    return toJsonMapOrNull(JSON.parse(text || 'null'));
  } catch {
    return null;
  }
}

/** Null when there is none, and when nobody can read it any more. */
export const readSecureMap = async (name: string): Promise<JsonMap | null> =>
  mapIn(await readSecure(name).catch(() => null));

/** Those of all names that begin like this. */
export const readAllSecureMaps = async (prefix: string): Promise<JsonMap[]> =>
  (await readAllSecure(prefix)).map(mapIn).filter((map) => map !== null);
