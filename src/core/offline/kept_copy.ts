import {
  type EnsureQueryDataOptions,
  hashKey,
  type InfiniteData,
  type QueryClient,
  type QueryKey,
  queryOptions,
} from '@tanstack/react-query';
import { isSameContent } from '../backend/same_content';
import { readStoredSession } from '../backend/stored_session';
import { toAppError } from '../errors/app_error';
import { withTimeLimit } from '../platform/time_limit';
import { deleteEncryptedFile, readEncryptedFile, writeEncryptedFile } from './encrypted_file_store';

export interface CachedSnapshot<Data = unknown> {
  data: Data;
  savedAt: Date;
}

/** What was read, and when, if it is the phone's copy; null for an answer of the backend. */
export interface KeptCopy<Data> {
  data: Data;
  savedAt: Date | null;
}

const snapshotMaxAge = 30 * 24 * 60 * 60 * 1000;

const snapshotBlobName = (kind: string, owner: string): string => `cache-${kind}-${owner}`;

/** Of what is kept for each child, conversation, department or document by itself. The name of a file has room for no more. */
export const kindAbout = (
  word:
    | 'meds'
    | 'vacc'
    | 'talk'
    | 'ward'
    | 'born'
    | 'warn'
    | 'preg'
    | 'onco'
    | 'read'
    | 'plan'
    | 'made'
    | 'name'
    | 'alrg',
  id: string,
): string => `${word}-${id.replaceAll('-', '')}`;

/** Null when there is none, and when it is too old to be shown, which removes it. */
export async function readCachedSnapshot(kind: string, owner: string): Promise<CachedSnapshot | null> {
  const name = snapshotBlobName(kind, owner);
  const bytes = await readEncryptedFile(name);
  if (!bytes) return null;
  const { saved_at, data = null } = JSON.parse(new TextDecoder().decode(bytes));
  const savedAt = new Date(saved_at);
  if (Date.now() - savedAt.getTime() <= snapshotMaxAge) return { data, savedAt };
  await deleteEncryptedFile(name);
  return null;
}

export async function writeCachedSnapshot(
  kind: string,
  owner: string,
  data: unknown,
  savedAt = new Date(),
): Promise<void> {
  const text = JSON.stringify({ saved_at: savedAt.toISOString(), data });
  await writeEncryptedFile(snapshotBlobName(kind, owner), new TextEncoder().encode(text));
}

/** Removes the signed-in person's copy. */
export const forgetSnapshot = (kind: string): Promise<void> =>
  deleteEncryptedFile(snapshotBlobName(kind, signedInPerson() ?? '')).catch(() => {});

/** Whether there was no answer at all; a refusal is one. */
export const isNetworkFailure = (failure: unknown): boolean => toAppError(failure).kind === 'network';

const signedInPerson = (): string | undefined => readStoredSession()?.user?.id;

/** Only this file writes these copies; one that can't be read is as good as none. */
const recall = <Data>(kind: string, owner: string): Promise<CachedSnapshot<Data> | null> =>
  readCachedSnapshot(kind, owner).catch(() => null) as Promise<CachedSnapshot<Data> | null>;

/** With a copy at hand nobody waits longer for a line that may hang. What comes later takes the copy's place. */
const longestWait = 5_000;

/** Answers that are still awaited while a copy is shown, by who has asked for what. */
const awaited = new Map<string, Promise<unknown>>();

interface Query {
  client: QueryClient;
  queryKey: QueryKey;
}

/** Whether the backend's answer stands on the page already; a copy would only take away what came after it. */
function isAnswerShown({ client, queryKey }: Query): boolean {
  type Shown = KeptCopy<unknown> | InfiniteData<KeptCopy<unknown>>;
  const shown = client.getQueryData<Shown>(queryKey);
  const first = shown && 'pages' in shown ? shown.pages[0] : shown;
  return first?.savedAt === null;
}

/** What was stored last, by its name. What a page shows may have been changed there since: a dose that was taken. */
const storedBy = new WeakMap<QueryClient, Map<string, unknown>>();

/** For what a person has one of, and for kinds that name what they are about. */
export const onlyOne = (): boolean => true;

/**
 * The function of a query that shows what was read last when there is no network:
 *
 *     queryFn: keptCopy('prescriptions', readPrescriptions, onlyOne)
 *
 * `OfflineCopyBanner` tells the age on the page. What `load` answers is stored as JSON; whatever else a page needs is
 * made of it by the query's `select`. There is one copy of a kind for each person: where a kind is read for several
 * patients, `isWanted` tells whether the copy is of the right one; elsewhere it is `onlyOne`. Of a list that comes in
 * pages only the first is kept. `toKeep` leaves out what may be read but not taken along.
 */
export function keptCopy<Data>(
  kind: string,
  load: () => Promise<Data>,
  isWanted: (data: Data) => boolean,
  toKeep = (data: Data): Data => data,
): (query: Query) => Promise<KeptCopy<Data>> {
  /** What she may no longer read doesn't wait on her phone for the next time without a network. */
  const forgetRefused = async (owner = ''): Promise<void> => {
    const copy = await recall<Data>(kind, owner);
    if (copy && isWanted(copy.data)) await deleteEncryptedFile(snapshotBlobName(kind, owner)).catch(() => {});
  };
  const loadAndKeep = async (
    owner: string | undefined,
    client: QueryClient,
    isShown = false,
  ): Promise<KeptCopy<Data>> => {
    const data = await load().catch(async (failure) => {
      if (toAppError(failure).kind === 'forbidden') await forgetRefused(owner);
      throw failure;
    });
    const name = `${kind} ${owner}`;
    const stored = storedBy.get(client) ?? new Map<string, unknown>();
    storedBy.set(client, stored);
    // What is read every few seconds is stored when it has changed.
    const isStored = isShown && isSameContent(stored.get(name), data);
    // An answer that comes after a sign-out leaves nothing on the phone.
    if (!isStored && owner && owner === signedInPerson()) {
      await writeCachedSnapshot(kind, owner, toKeep(data)).then(
        () => stored.set(name, data),
        () => stored.delete(name),
      );
    }
    return { data, savedAt: null };
  };

  return async (query) => {
    const { client, queryKey } = query;
    const owner = signedInPerson();
    if (isAnswerShown(query)) return loadAndKeep(owner, client, true);
    const asked = `${owner} ${hashKey(queryKey)}`;
    const earlier = awaited.get(asked) as Promise<KeptCopy<Data>> | undefined;
    const answer = earlier ?? loadAndKeep(owner, client);
    try {
      return await withTimeLimit(answer, longestWait);
    } catch (failure) {
      let hasCome = false;
      answer.then(
        () => {
          hasCome = true;
        },
        (late) => {
          hasCome = !isNetworkFailure(late);
        },
      );
      const copy = owner && isNetworkFailure(failure) && (await recall<Data>(kind, owner));
      // What comes while the phone reads its copy would find nothing on the page yet whose place it could take.
      if (!copy || hasCome || !isWanted(copy.data)) return answer;
      if (!earlier) {
        awaited.set(asked, answer);
        const showAnswer = () => client.invalidateQueries({ queryKey });
        void answer
          .catch((late) => {
            if (isNetworkFailure(late)) throw late;
          })
          .then(showAnswer)
          .catch(() => {})
          .finally(() => awaited.delete(asked));
      }
      return copy;
    }
  };
}

/**
 * What a query holds, for a page that also has to show it without a network; whoever saves something asks the query
 * itself. Without a kind nothing stays on this phone.
 */
export const alsoKept = <Data, Key extends QueryKey>(
  kind: string | null,
  query: EnsureQueryDataOptions<Data, Error, Data, Key> & { refetchOnWindowFocus?: unknown },
) =>
  queryOptions({
    // It is read again whenever the query would be.
    ...(query.staleTime === 0 && { staleTime: 0 }),
    ...(query.refetchOnWindowFocus === 'always' && { refetchOnWindowFocus: 'always' as const }),
    queryKey: [...query.queryKey, 'kept'],
    async queryFn(asked): Promise<KeptCopy<Data>> {
      const read = () => asked.client.fetchQuery({ ...query, staleTime: 0 });
      const load = async () => {
        const isUnderWay = asked.client.getQueryState(query.queryKey)?.fetchStatus === 'fetching';
        const data = await read();
        // That was asked for earlier, perhaps before something was sent that belongs to it.
        return isUnderWay ? read() : data;
      };
      return kind == null ? { data: await load(), savedAt: null } : keptCopy(kind, load, onlyOne)(asked);
    },
  });
