import { StorageClient } from '@supabase/storage-js';
import type { Bucket } from '../../../contract/bucket';
import { readBackendClient } from './backend';
import { authorisedFetch } from './client';
import { backendSettings } from './settings';

let client: StorageClient | null = null;

async function readStorage(): Promise<StorageClient> {
  const { auth } = await readBackendClient();
  const { url, publishableKey } = backendSettings();
  client ??= new StorageClient(`${url}/storage/v1`, {}, authorisedFetch(auth, publishableKey));
  return client;
}

/** Stores a file; one that is already there is never overwritten. */
export async function uploadFile(
  bucket: Bucket,
  path: string,
  file: Blob,
  contentType: string,
): Promise<void> {
  const storage = await readStorage();
  const { error } = await storage
    .from(bucket)
    .upload(path, file, { contentType, cacheControl: '3600', upsert: false });
  if (error) throw error;
}

/** The same for a path of its own: when only the answer to an earlier try was lost, the file is there already. */
export async function uploadFileOnce(...upload: Parameters<typeof uploadFile>): Promise<void> {
  try {
    await uploadFile(...upload);
  } catch (failure) {
    if ((failure as { statusCode?: unknown } | null)?.statusCode !== '409') throw failure;
  }
}

/** A link with which anybody can read the file for that many seconds. */
export async function signFileLink(bucket: Bucket, path: string, seconds: number): Promise<string> {
  const { data, error } = await (await readStorage()).from(bucket).createSignedUrl(path, seconds);
  if (error) throw error;
  return data.signedUrl;
}

/** The same for several files at once, by their paths; those that can't be had are left out. */
export async function signFileLinks(
  bucket: Bucket,
  paths: string[],
  seconds: number,
): Promise<Map<string, string>> {
  const { data, error } = await (await readStorage()).from(bucket).createSignedUrls(paths, seconds);
  if (error) throw error;
  return new Map(data.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])));
}
