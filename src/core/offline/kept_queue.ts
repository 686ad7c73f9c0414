import { type JsonMap, toJsonMapList } from '../backend/json_map';
import { signedInUserId } from '../backend/stored_session';
import { changeSecure } from '../platform/change_secure';
import { readSecure, writeSecure } from '../platform/secure_storage';
import { announceChange, onAnnounced } from './changes';
import type { KeptName } from './kept_names';

interface QueueRules<Entry> {
  /**
   * The key under which an entry names its owner. Without one the phone's own copy gets the key "_user", which
   * whoever reads the queue never sees, and so never sends.
   */
  owner?: keyof Entry & string;
  /**
   * What becomes of the entries of other accounts: they wait until their owner is back, or go with the next change.
   * Whatever else belongs to them, such as files, is then removed here.
   */
  others: 'wait' | ((gone: Entry[]) => Promise<unknown>);
}

const hiddenOwner = '_user';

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
 * and everything stays as it was.
 *
 * To send it, take the first entry, send it under the identifier that it carries, and remove it by another change;
 * `oneAtATime` keeps two tabs from sending the same one. A full phone can't note that an entry has gone either: whoever
 * sends remembers it, so that the next ones needn't wait for room.
 */
export function keptQueue<Entry extends object>(
  name: KeptName,
  { owner: ownerKey, others }: QueueRules<Entry>,
) {
  const key = ownerKey ?? hiddenOwner;
  const strip = ({ [hiddenOwner]: _owner, ...entry }: JsonMap) => entry as Entry;
  const entriesOf = (list: JsonMap[], isWanted: (owner: unknown) => boolean): Entry[] =>
    list.filter((entry) => isWanted(entry[key])).map(strip);

  return {
    /** The owner's entries, the oldest first. */
    async read(owner = signedInUserId()): Promise<Entry[]> {
      return entriesOf(parse(await readSecure(name)) ?? [], (other) => other === owner);
    },

    /**
     * Replaces the owner's entries by what `next` makes of them. It runs again when another tab was faster, so it
     * does nothing else.
     */
    async change(next: (mine: Entry[]) => Entry[], owner = signedInUserId()): Promise<Entry[]> {
      let mine: Entry[] = [];
      let gone: Entry[] = [];
      await changeSecure(name, async (text) => {
        const stored = parse(text);
        // Somebody may still be able to make something of it.
        if (!stored && text) await writeSecure(`${name}.unreadable.${Date.now()}`, text);
        const list = stored ?? [];
        const foreign = list.filter((entry) => entry[key] !== owner);
        mine = next(entriesOf(list, (other) => other === owner));
        if (others !== 'wait') gone = foreign.map(strip);
        const own = mine.map((entry) => ({ ...entry, [key]: owner }));
        return JSON.stringify(others === 'wait' ? [...foreign, ...own] : own);
      });
      announceChange(name);
      if (others !== 'wait' && gone.length > 0) await others(gone).catch(() => {});
      return mine;
    },

    /** Runs after each change, also by another tab or a sign-out. It answers what ends that. */
    onChange: (run: () => void): (() => void) => onAnnounced(name, run),
  };
}
