import { StorageApiError, StorageClient } from '@supabase/storage-js';
import type { Bucket } from '../../../contract/bucket';
import { readBackendClient } from './backend';
import { authorisedFetch, withAnswerLimit } from './client';
import { noticeHiddenRows } from './hidden_rows';
import { sendWithProgress } from './send_with_progress';
import { backendSettings } from './settings';

const storageOver = (ask: typeof fetch): StorageClient =>
  new StorageClient(`${backendSettings().url}/storage/v1`, {}, ask);

/** A file takes as long as it needs; whatever else is asked ends when there is no answer. */
async function openStorage(sendFile?: typeof fetch): Promise<StorageClient> {
  const { auth, isCallerKnown } = await readBackendClient();
  const ask = authorisedFetch(auth, backendSettings().publishableKey, sendFile);
  return storageOver(noticeHiddenRows(sendFile ? ask : withAnswerLimit(ask), isCallerKnown));
}

export interface Upload {
  bucket: Bucket;
  /** Of its own for each file, and the same at each try: what has arrived already isn't stored again. */
  path: string;
  file: Blob;
  contentType: string;
  /** How long a browser may keep what it has opened from a link. */
  cacheSeconds?: number;
  /** Hears which share of the file has left the phone, from 0 to 1; at 1 some of it may still be on its way. */
  onProgress?: (share: number) => void;
}

/** Those that have arrived since the start; nobody pays for sending them again. */
const arrived = new Set<string>();

const isThereAlready = ({ statusCode, message }: { statusCode?: string; message: string }): boolean =>
  statusCode === '409' || /\bexists\b/i.test(message);

/**
 * An earlier try may have arrived although its answer was lost, maybe before a restart. That a file isn't there yet is
 * no reason to ask whether its sender is still known.
 */
async function hasArrived(bucket: Bucket, path: string): Promise<boolean> {
  const { auth } = await readBackendClient();
  const ask = withAnswerLimit(authorisedFetch(auth, backendSettings().publishableKey));
  const { error } = await storageOver(ask).from(bucket).createSignedUrl(path, 60);
  // Where the service doesn't answer, or is ill, the file wouldn't get through either.
  if (error && !(Number(error.statusCode) < 500)) throw error;
  return error == null;
}

/** Stores a file; one that is already there is never overwritten. */
export async function uploadFile({
  bucket,
  path,
  file,
  contentType,
  cacheSeconds = 3600,
  onProgress = () => {},
}: Upload): Promise<void> {
  if (arrived.has(`${bucket}/${path}`)) return;
  if (!(await hasArrived(bucket, path))) {
    const storage = await openStorage(sendWithProgress(onProgress));
    // The browser's own idea of the type would go with it.
    const typed = file.slice(0, file.size, contentType);
    const { error } = await storage.from(bucket).upload(path, typed, {
      cacheControl: String(cacheSeconds),
      upsert: false,
    });
    if (error && !isThereAlready(error)) throw error;
  }
  arrived.add(`${bucket}/${path}`);
}

/** Whoever reads has no photo to take again, and is told what is missing. */
const whileReading = (failure: Error): Error => Object.assign(failure, { isReading: true });

/** A link with which anybody can read the file for that many seconds. */
export async function signFileLink(bucket: Bucket, path: string, seconds: number): Promise<string> {
  const { data, error } = await (await openStorage()).from(bucket).createSignedUrl(path, seconds);
  if (error) throw whileReading(error);
  return data.signedUrl;
}

/** The same for several files at once, by their paths; those that can't be had are left out. */
export async function signFileLinks(
  bucket: Bucket,
  paths: string[],
  seconds: number,
): Promise<Map<string, string>> {
  const { data, error } = await (await openStorage()).from(bucket).createSignedUrls(paths, seconds);
  if (error) throw whileReading(error);
  return new Map(data.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])));
}

/** One photo on the slowest line. */
const longestLoading = 120_000;

/** The file behind a link, held in memory and nowhere else: the browser would keep it beyond a sign-out. */
export async function readLinkedFile(link: string, signal?: AbortSignal): Promise<Blob> {
  const ends = [AbortSignal.timeout(longestLoading), signal].filter((end) => end !== undefined);
  const reply = await fetch(link, { cache: 'no-store', signal: AbortSignal.any(ends) });
  if (reply.ok) return reply.blob();
  const { statusCode = reply.status, message = '' } = await reply.json().catch(() => ({}));
  throw whileReading(new StorageApiError(String(message), reply.status, String(statusCode)));
}
