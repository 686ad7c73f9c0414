import type { JsonMap } from '../backend/json_map';
import { hideName } from '../platform/hidden_names';
import type { KeptName } from '../platform/kept_names';
import { deleteSecure } from '../platform/secure_storage';
import { readAllSecureMaps, readSecureMap, writeSecureMap } from './secure_map';

/**
 * What each person who uses this phone has filled in. The latest lies under the name itself; what others have left
 * there is put beside it, so that nobody's work is lost because somebody else signs up on the same phone. Names aren't
 * encrypted: those beside don't tell who it is, nor what the form is about.
 */
export function keptByPerson(name: KeptName, personIn: (kept: JsonMap) => string) {
  const beside = async (person: string) => `${name}:${await hideName(person)}` as const;
  const isOf = (person: string, kept: JsonMap | null) => kept != null && personIn(kept) === person;
  return {
    async save(map: JsonMap): Promise<void> {
      const person = personIn(map);
      const latest = await readSecureMap(name);
      if (latest && !isOf(person, latest)) await writeSecureMap(await beside(personIn(latest)), latest);
      await writeSecureMap(name, map);
      await deleteSecure(await beside(person));
    },

    /** Null when there is none, and when nobody can read it any more. */
    async load(person: string): Promise<JsonMap | null> {
      const latest = await readSecureMap(name);
      return isOf(person, latest) ? latest : readSecureMap(await beside(person));
    },

    /** Of everybody who uses this phone. */
    loadAll: (): Promise<JsonMap[]> => readAllSecureMaps(name),

    async clear(person: string): Promise<void> {
      if (isOf(person, await readSecureMap(name))) await deleteSecure(name);
      await deleteSecure(await beside(person));
    },

    /** Removes what everybody has left but those who are spared. */
    async clearAll(isSpared: (person: string) => boolean): Promise<void> {
      const people = (await readAllSecureMaps(name)).map(personIn).filter((person) => !isSpared(person));
      for (const person of people) await this.clear(person);
    },
  };
}
