import { StorageClient } from '@supabase/storage-js';
import type { Bucket } from '../../../contract/bucket';
import { readBackendClient } from './backend';
import { authorisedFetch } from './client';
import { sendWithProgress } from './send_with_progress';
import { backendSettings } from './settings';

async function openStorage(send: typeof fetch = fetch): Promise<StorageClient> {
  const { auth } = await readBackendClient();
  const { url, publishableKey } = backendSettings();
  return new StorageClient(`${url}/storage/v1`, {}, authorisedFetch(auth, publishableKey, send));
}

export interface Upload {
  bucket: Bucket;
  /** Of its own for each file, and the same at each try: what has arrived already isn't stored again. */
  path: string;
  file: Blob;
  contentType: string;
  /** Hears which share of the file has been sent, from 0 to 1. */
  onProgress?: (share: number) => void;
}

/** Those that have arrived since the start; nobody pays for sending them again. */
const arrived = new Set<string>();

const isThereAlready = (error: object): boolean => {
  const { statusCode, message } = error as { statusCode?: unknown; message?: unknown };
  return statusCode === '409' || /\bexists\b/i.test(String(message));
};

/** Stores a file; one that is already there is never overwritten. */
export async function uploadFile({
  bucket,
  path,
  file,
  contentType,
  onProgress = () => {},
}: Upload): Promise<void> {
  if (arrived.has(`${bucket}/${path}`)) return;
  const storage = await openStorage(sendWithProgress(onProgress));
  const { error } = await storage
    .from(bucket)
    .upload(path, file, { contentType, cacheControl: '3600', upsert: false });
  if (error && !isThereAlready(error)) throw error;
  arrived.add(`${bucket}/${path}`);
}

/** A link with which anybody can read the file for that many seconds. */
export async function signFileLink(bucket: Bucket, path: string, seconds: number): Promise<string> {
  const { data, error } = await (await openStorage()).from(bucket).createSignedUrl(path, seconds);
  if (error) throw error;
  return data.signedUrl;
}

/** The same for several files at once, by their paths; those that can't be had are left out. */
export async function signFileLinks(
  bucket: Bucket,
  paths: string[],
  seconds: number,
): Promise<Map<string, string>> {
  const { data, error } = await (await openStorage()).from(bucket).createSignedUrls(paths, seconds);
  if (error) throw error;
  return new Map(data.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])));
}
