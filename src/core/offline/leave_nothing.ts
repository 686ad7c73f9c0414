import { isMap, jsonMapOrEmpty } from '../backend/json_map';
import type { StoredSession } from '../backend/stored_session';
import { type KeptName, type KeptRule, namesWithRule } from '../platform/kept_names';
import { unregisterPush } from '../platform/push_subscription';
import {
  deleteAllSecure,
  deleteSecure,
  listSecure,
  readAllSecure,
  readSecure,
} from '../platform/secure_storage';
import { closeNotification } from '../platform/shown_notifications';
import { withTimeLimit } from '../platform/time_limit';
import { forgetAllKeptForPage } from '../push/kept_for_page';
import { keepOnlyFiles } from './encrypted_file_store';
import { deleteForgottenPhotos } from './forgotten_photos';
import { keptQueue } from './kept_queue';

/** How a session ends: somebody asks for it, she has removed this phone from her account, or by itself. */
export type SessionEnd = 'asked' | 'phoneRemoved' | 'byItself';

export type Leaver = StoredSession['user'];

/** What goes of her own, besides the copies. */
const ownRules: Readonly<Record<SessionEnd, readonly KeptRule[]>> = {
  asked: ['unsent'],
  phoneRemoved: ['unsent', 'unfinished'],
  byItself: [],
};

const longestUnsubscribing = 4_000;

function valueIn(text: string | null): unknown {
  try {
    return JSON.parse(text || 'null');
  } catch {
    return text;
  }
}

/** Forms name their owner by id or address, maybe with what they are about behind a space. */
function isOwn(kept: unknown, { id, email }: NonNullable<Leaver>): boolean {
  if (typeof kept === 'string') return kept === id;
  const { owner, email: address, login_email } = jsonMapOrEmpty(kept);
  const names = [owner, address, login_email].map((name) => String(name).split(' ')[0]?.toLowerCase());
  return names.some((name) => name === id || name === email?.toLowerCase());
}

async function removeOwn(name: KeptName, leaver: NonNullable<Leaver>): Promise<void> {
  const owner = valueIn(await readSecure(`${name}:owner`));
  for (const stored of await listSecure(name)) {
    const kept = valueIn(await readSecure(stored));
    if (Array.isArray(kept)) await keptQueue(name).change(() => [], leaver.id);
    // What names its owner itself may wait beside that of somebody else. What nobody could read can't wait for anybody.
    else if (isOwn(isMap(kept) ? kept : (owner ?? kept), leaver) || stored.includes('.unreadable.'))
      await deleteSecure(stored);
  }
}

/** Voice notes and photos that wait lie in one store with the copies. */
async function removeFiles(): Promise<void> {
  const waiting = (await Promise.all(namesWithRule('unsent').map(readAllSecure))).flat().join();
  await keepOnlyFiles((name) => waiting.includes(name.replace(/^photo-/, '')));
}

/** Removes what the end of a session leaves nobody on this phone; one failure doesn't keep the rest from going. */
export async function leaveNothing(end: SessionEnd, leaver?: Leaver): Promise<void> {
  const own = leaver ? ownRules[end].flatMap(namesWithRule) : [];
  await Promise.allSettled([
    ...namesWithRule('copy').map(deleteAllSecure),
    ...own.map((name) => removeOwn(name, leaver ?? {})),
  ]);
  await Promise.allSettled([
    removeFiles(),
    // This needs the network, and whoever has signed out may close the application at once: what lies here goes first.
    withTimeLimit(unregisterPush(), longestUnsubscribing),
    closeNotification(),
    // A tap on a notification may have to wait until she has signed in again.
    end !== 'byItself' && forgetAllKeptForPage(),
    end === 'phoneRemoved' && deleteForgottenPhotos(),
  ]);
}
