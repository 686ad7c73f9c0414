import { create } from 'zustand';
import { readBackendClient } from '../backend/backend';
import { mustStillBe, signedInUserId, userIdOrNull } from '../backend/stored_session';
import { toAppError } from '../errors/app_error';
import { Refusal } from '../errors/refusal';
import type { OutboxName } from '../platform/kept_names';
import { isOffline } from '../platform/network';
import { oneAtATime } from '../platform/one_at_a_time';
import { deleteEncryptedFile, readEncryptedFile, writeEncryptedFile } from './encrypted_file_store';
import { keptQueue } from './kept_queue';
import { outboxRefusal } from './outbox_refusal';

/** What the outbox itself writes into an entry. */
interface Noted {
  /** How often it was tried; only entries that begin with a 0 count it. */
  attempts?: number;
  /** Why the backend has refused it. It then waits for its owner, who sends it again or removes it. */
  rejected_code?: string;
}

interface OutboxRules<Entry> {
  /** By this the backend knows an entry again, however often it is sent. */
  idOf: (entry: Entry) => string;
  /** Whose order counts, such as those of one conversation: one that can't be sent holds back only the rest of these. */
  groupOf?: (entry: Entry) => string;
  /** How many of a group go in one call. */
  atOnce?: number;
  /** Sends entries of one group, the oldest first, and answers those that the backend hasn't answered for. */
  send: (entries: [Entry, ...Entry[]]) => Promise<Entry[]>;
  /** Whether a refusal with this code stands for good; otherwise the entry is tried again later. */
  isFinal?: (code: string) => boolean;
  /** Where the entry's file lies in the encrypted store. Its name ends with what the entry holds too. */
  fileOf?: (entry: Entry) => string | null | undefined;
}

const shortestPause = 15_000;
const longestPause = 120_000;

/** There was no answer, or nobody is known to the backend: that says nothing about what was sent. */
const isUnheard = (failure: unknown): boolean =>
  ['network', 'sessionExpired'].includes(toAppError(failure).kind);

/**
 * What somebody has written or taken on this phone, until the backend has it. One tab at a time sends it, in the order
 * of writing, as long as its owner is signed in; everybody else's waits for them.
 */
export function outbox<Entry extends object>(name: OutboxName, rules: OutboxRules<Entry>) {
  type Kept = Entry & Noted;
  const { idOf, groupOf = idOf, atOnce = 1, send, isFinal = () => true, fileOf = () => null } = rules;
  const queue = keptQueue<Kept>(name);
  const isId = (id: string) => (entry: Entry) => idOf(entry) === id;

  /** Why entries are still here, by their ids. One without a reason is on its way. */
  const failures = create<Readonly<Record<string, unknown>>>(() => ({}));
  const tellFailure = (entries: Entry[], failure: unknown) =>
    failures.setState(Object.fromEntries(entries.map((entry) => [idOf(entry), failure])));

  /** What this tab knows beyond the queue, which a full phone can't always note; null for what has gone. */
  const news = new Map<string, Kept | null>();
  const withNews = (entries: Kept[]): Kept[] =>
    entries.flatMap((entry) => {
      const changed = news.get(idOf(entry));
      return changed === undefined ? entry : (changed ?? []);
    });

  async function change(owner: string, next = (mine: Kept[]) => mine): Promise<void> {
    let noted: [string, Kept | null][] = [];
    await queue.change((mine) => {
      noted = [...news];
      return next(withNews(mine));
    }, owner);
    for (const [id, entry] of noted) if (news.get(id) === entry) news.delete(id);
  }

  const read = async (owner = signedInUserId()): Promise<Kept[]> => withNews(await queue.read(owner));

  const deleteFile = async (entry: Entry): Promise<void> => {
    const file = fileOf(entry);
    if (file) await deleteEncryptedFile(file).catch(() => {});
  };

  /** Groups that aren't tried again by themselves for a while, so that nobody pays for the same file every minute. */
  const pauses = new Map<string, { length: number; since: number }>();
  function rest(group: string): void {
    const length = Math.min((pauses.get(group)?.length ?? shortestPause / 2) * 2, longestPause);
    pauses.set(group, { length, since: Date.now() });
  }
  const rests = (group: string): boolean => {
    const { length = 0, since = 0 } = pauses.get(group) ?? {};
    // A clock that was put back would make hours of it.
    return Math.abs(Date.now() - since) < length;
  };

  /** One call to the backend, and what it means for the entries. It answers how many have arrived. */
  async function sendSome(some: [Kept, ...Kept[]], owner: string): Promise<number> {
    // A token that is about to end is renewed first: from here on nobody else can sign in before the request leaves.
    await (await readBackendClient()).accessToken();
    mustStillBe(owner);
    const left = new Set((await send(some)).map(idOf));
    const gone = some.filter((entry) => !left.has(idOf(entry)));
    for (const entry of gone) news.set(idOf(entry), null);
    await change(owner).catch(() => {});
    // The file goes last: without it the entry would count as lost after a restart.
    for (const entry of gone) await deleteFile(entry);
    return gone.length;
  }

  async function noteFailure(some: Kept[], owner: string, code: string | null): Promise<void> {
    for (const entry of some) {
      const counted = entry.attempts === undefined ? entry : { ...entry, attempts: entry.attempts + 1 };
      const next = code == null ? counted : { ...counted, rejected_code: code };
      if (next !== entry) news.set(idOf(entry), next);
    }
    if (news.size > 0) await change(owner).catch(() => {});
  }

  /** The entries that this tab has written, and how many of them the latest pass has seen. */
  let written = 0;
  let seen = 0;

  /** What isn't tried a second time in the same pass: entries and whole groups. */
  const tried = new Set<string>();

  /** Sends what waits, also what is written meanwhile. */
  async function runPass(replaced: AbortSignal): Promise<number> {
    const owner = userIdOrNull();
    tried.clear();
    for (let sent = 0; ; ) {
      seen = written;
      if (!owner || replaced.aborted || userIdOrNull() !== owner) return sent;
      const due = (await read(owner)).filter(
        (entry) =>
          !entry.rejected_code &&
          !tried.has(idOf(entry)) &&
          !tried.has(groupOf(entry)) &&
          !rests(groupOf(entry)),
      );
      const [first, ...others] = due;
      if (!first) return sent;
      if (isOffline()) {
        tellFailure(due, new TypeError('Failed to fetch'));
        return sent;
      }
      const group = groupOf(first);
      const alike = others.filter((entry) => groupOf(entry) === group);
      const some: [Kept, ...Kept[]] = [first, ...alike.slice(0, atOnce - 1)];
      for (const entry of some) tried.add(idOf(entry));
      try {
        sent += await sendSome(some, owner);
        pauses.delete(group);
      } catch (failure) {
        if (replaced.aborted || userIdOrNull() !== owner) return sent;
        const isLost = isUnheard(failure);
        const code = isLost ? null : outboxRefusal(failure);
        const isRefused = code != null && isFinal(code);
        await noteFailure(some, owner, isRefused ? code : null);
        if (isRefused) {
          tellFailure(some, failure);
          continue;
        }
        if (!isLost || fileOf(first)) rest(group);
        if (isLost) {
          tellFailure(due, failure);
          return sent;
        }
        tried.add(group);
        tellFailure([first, ...alike], failure);
      }
    }
  }

  const sendAlone = oneAtATime(name, runPass);

  /** Whoever asks while entries are being sent waits for the same result, and her own entry goes with them. */
  async function repeat(): Promise<number> {
    let sent = await sendAlone();
    while (seen < written) sent += await sendAlone();
    return sent;
  }

  /** For somebody who waits for it: also what would rest for a while. */
  function flush(): Promise<number> {
    pauses.clear();
    tried.clear();
    failures.setState({}, true);
    return repeat();
  }

  return {
    /** The signed-in person's entries, the oldest first. */
    read,

    readFile: async (entry: Entry): Promise<Uint8Array<ArrayBuffer> | null> =>
      readEncryptedFile(fileOf(entry) ?? idOf(entry)),

    /** Answers once they are safe on this phone, all or none. */
    async addAll(entries: readonly Entry[]): Promise<void> {
      await change(signedInUserId(), (mine) => [...mine, ...entries]);
      written += entries.length;
    },

    /** Answers once the entry is safe on this phone, with its file; `flush` sends it. */
    async add(entry: Entry, file?: Blob): Promise<void> {
      const owner = signedInUserId();
      const fileName = fileOf(entry);
      if (file && fileName) await writeEncryptedFile(fileName, new Uint8Array(await file.arrayBuffer()));
      try {
        await change(owner, (mine) => [...mine, entry]);
      } catch (failure) {
        await deleteFile(entry);
        throw failure;
      }
      written += 1;
    },

    /** Both answer how many entries have arrived. */
    flush,
    repeat,

    /** Tries once more what the backend has refused, with everything else. */
    async retry(isMeant: (entry: Entry) => boolean): Promise<number> {
      const again = ({ rejected_code, ...entry }: Kept) => entry as Kept;
      await change(signedInUserId(), (mine) => mine.map((entry) => (isMeant(entry) ? again(entry) : entry)));
      return flush();
    },

    async discard(id: string): Promise<void> {
      const owner = signedInUserId();
      const entry = (await read(owner)).find(isId(id));
      if (!entry) return;
      const before = news.get(id);
      news.set(id, null);
      try {
        await change(owner);
      } catch (failure) {
        if (before) news.set(id, before);
        else news.delete(id);
        throw failure;
      }
      await deleteFile(entry);
    },

    failures,

    /** Why this entry hasn't been sent; null while it is on its way. */
    failureOf: (entry: Kept, known = failures.getState()): unknown =>
      entry.rejected_code ? new Refusal(entry.rejected_code) : (known[idOf(entry)] ?? null),

    /** Runs after each change, also by another tab. */
    onChange: queue.onChange,
  };
}
