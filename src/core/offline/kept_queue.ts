import { type JsonMap, toJsonMapList } from '../backend/json_map';
import { signedInUserId } from '../backend/stored_session';
import { changeSecure } from '../platform/change_secure';
import type { KeptName } from '../platform/kept_names';
import { readSecure, writeSecure } from '../platform/secure_storage';
import { announceChange, onAnnounced } from './changes';

/**
 * Whose an entry is: some name their owner themselves, the phone's own copy of the others gets the key "_user". Whoever
 * reads the queue never sees that, and so never sends it.
 */
const hiddenOwner = '_user';
const ownerOf = (entry: JsonMap): unknown => entry[hiddenOwner] ?? entry.user_id;

/** Null when somebody has written there what can't be a queue. */
function parse(text: string | null): JsonMap[] | null {
  try {
    return toJsonMapList(JSON.parse(text || '[]'));
  } catch {
    return null;
  }
}

/**
 * A list that waits on this phone until the backend has it, stored as JSON in the order of writing. What has been
 * changed is safe once `change` has answered, also when the battery dies; on a full phone it fails with "phoneFull"
 * and everything stays as it was. Each sees her own entries only, and nobody changes those of somebody else.
 *
 * What is to be sent belongs into an `outbox`, which stands on this.
 */
export function keptQueue<Entry extends object>(name: KeptName) {
  const strip = ({ [hiddenOwner]: _owner, ...entry }: JsonMap) => entry as Entry;
  const entriesOf = (list: JsonMap[], owner: string): Entry[] =>
    list.filter((entry) => ownerOf(entry) === owner).map(strip);

  return {
    /** The owner's entries, the oldest first. */
    async read(owner = signedInUserId()): Promise<Entry[]> {
      return entriesOf(parse(await readSecure(name)) ?? [], owner);
    },

    /**
     * Replaces the owner's entries by what `next` makes of them. It runs again when another tab was faster, so it
     * does nothing else.
     */
    async change(next: (mine: Entry[]) => Entry[], owner = signedInUserId()): Promise<Entry[]> {
      let mine: Entry[] = [];
      await changeSecure(name, async (text) => {
        const stored = parse(text);
        // Somebody may still be able to make something of it.
        if (!stored && text) await writeSecure(`${name}.unreadable.${Date.now()}`, text);
        const list = stored ?? [];
        mine = next(entriesOf(list, owner));
        const own = mine.map((entry) => ('user_id' in entry ? entry : { ...entry, [hiddenOwner]: owner }));
        return JSON.stringify([...list.filter((entry) => ownerOf(entry) !== owner), ...own]);
      });
      announceChange(name);
      return mine;
    },

    /** Runs after each change, also by another tab or a sign-out. It answers what ends that. */
    onChange: (run: () => void): (() => void) => onAnnounced(name, run),
  };
}
