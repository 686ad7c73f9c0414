import { type JsonMap, toJsonMapOrNull } from '../backend/json_map';
import { readSecure, writeSecure } from '../platform/secure_storage';

export const writeSecureMap = (name: string, map: object): Promise<void> =>
  writeSecure(name, JSON.stringify(map));

/** Null when there is none, and when nobody can read it any more. */
export async function readSecureMap(name: string): Promise<JsonMap | null> {
  try {
    return toJsonMapOrNull(JSON.parse((await readSecure(name)) || 'null'));
  } catch {
    return null;
  }
}
