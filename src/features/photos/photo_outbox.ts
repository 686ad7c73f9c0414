import { queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import type { PhotoSource } from '../../../contract/photos';
import { currentHolders } from '../../core/account/holders';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { uploadFile } from '../../core/backend/storage';
import { mustStillBe, userIdOrNull } from '../../core/backend/stored_session';
import { AppError, toAppError } from '../../core/errors/app_error';
import {
  deleteEncryptedFile,
  readEncryptedFile,
  writeEncryptedFile,
} from '../../core/offline/encrypted_file_store';
import { keptQueue } from '../../core/offline/kept_queue';
import { oneAtATime } from '../../core/platform/one_at_a_time';
import { casePhotoFileName, casePhotoProvider, photoBucket } from './case_photo_file';
import { type PhotoCase, photoCases } from './photo_cases';

/** A photo that lies on this phone until the backend has it. */
export interface WaitingPhoto {
  /** Where it will lie. By it the backend knows it again. */
  path: string;
  case_id: string;
  source: PhotoSource;
}

const queue = keptQueue<WaitingPhoto>('tuvela.photo_outbox.v1', { others: 'wait' });

const fileOf = (path: string): string => `photo-${path.split('/').at(-1)?.replace('.jpg', '')}`;

async function readPhoto({ path }: WaitingPhoto): Promise<Blob | null> {
  const bytes = await readEncryptedFile(fileOf(path));
  return bytes && new Blob([bytes], { type: 'image/jpeg' });
}

interface Sending {
  /** The one that is on its way, and how much of it has gone. */
  path: string | null;
  share: number | null;
  /** Why others are still here. */
  failures: Readonly<Record<string, unknown>>;
}

export const photoSendingProvider = create<Sending>(() => ({ path: null, share: null, failures: {} }));

/** Sent photos that a full phone couldn't strike off. */
const sent = new Set<string>();

async function strikeOff(gone: string, userId?: string): Promise<void> {
  await queue.change((mine) => mine.filter(({ path }) => path !== gone), userId);
  await deleteEncryptedFile(fileOf(gone));
}

async function sendPhoto(photo: WaitingPhoto, userId: string): Promise<void> {
  const { path, case_id, source } = photo;
  const file = await readPhoto(photo);
  if (!file) throw new AppError('photoUnreadable', null);
  // A token that is about to end is renewed first: from here on nobody else can sign in before the request leaves.
  await (await readBackendClient()).accessToken();
  mustStillBe(userId);
  const onProgress = (share: number) => photoSendingProvider.setState({ share });
  await uploadFile({ bucket: photoBucket, path, file, contentType: 'image/jpeg', onProgress });
  mustStillBe(userId);
  const quality = { checklist_confirmed: true, source } as const;
  await callAppRpc('add_case_photo', { p_case: case_id, p_path: path, p_quality: quality });
  sent.add(path);
  const holders = currentHolders();
  // It needn't come back over the same line to be seen.
  holders.setQueryData(casePhotoProvider(path).queryKey, file);
  await holders.invalidateQueries(photoCases);
  await strikeOff(path, userId);
}

/** What is left to try in this pass, the oldest first. */
const untried = async (userId: string): Promise<WaitingPhoto[]> =>
  (await queue.read(userId)).filter(
    ({ path }) => !sent.has(path) && !(path in photoSendingProvider.getState().failures),
  );

async function sendAll(replaced: AbortSignal): Promise<void> {
  const userId = userIdOrNull();
  if (!userId) return;
  photoSendingProvider.setState({ failures: {} });
  try {
    for (;;) {
      const [next, ...others] = await untried(userId);
      if (!next || replaced.aborted || userIdOrNull() !== userId) return;
      photoSendingProvider.setState({ path: next.path, share: null });
      try {
        await sendPhoto(next, userId);
      } catch (failure) {
        // Without a network there is no need to try the others.
        const held = toAppError(failure).kind === 'network' ? [next, ...others] : [next];
        const failed = Object.fromEntries(held.map(({ path }) => [path, failure]));
        photoSendingProvider.setState(({ failures }) => ({ failures: { ...failures, ...failed } }));
      }
    }
  } finally {
    photoSendingProvider.setState({ path: null, share: null });
  }
}

const runPass = oneAtATime('tuvela.photo_outbox', sendAll);

/** Photos that wait for the network, or for their next try. */
export const PhotoOutbox = {
  /** Answers once the photo is safe on this phone; `flush` sends it. */
  async keep({ id, patient_id }: PhotoCase, photo: Blob, source: PhotoSource): Promise<void> {
    const path = `${patient_id}/${id}/${casePhotoFileName()}`;
    await writeEncryptedFile(fileOf(path), new Uint8Array(await photo.arrayBuffer()));
    await queue.change((mine) => [...mine, { path, case_id: id, source }]);
  },

  /** Also sends what is taken meanwhile; whoever asks during a pass waits for its end. */
  async flush(): Promise<void> {
    const userId = userIdOrNull();
    do await runPass();
    while (userId && userId === userIdOrNull() && (await untried(userId)).length > 0);
  },

  /** Fails with the reason as long as one of the case's photos is still here. */
  async flushCase(caseId: string): Promise<void> {
    await PhotoOutbox.flush();
    const left = (await queue.read()).find(({ case_id, path }) => case_id === caseId && !sent.has(path));
    if (left) throw photoSendingProvider.getState().failures[left.path];
  },

  discard: ({ path }: WaitingPhoto): Promise<void> => strikeOff(path),

  /** Runs after each change, also by another tab. */
  onChange: queue.onChange,
};

/** The photos of a case that are still only on this phone, the oldest first. */
export const waitingPhotosProvider = (caseId: string) =>
  queryOptions({
    queryKey: ['photo_outbox', caseId],
    queryFn: async () => {
      const waiting = (await queue.read()).filter(({ case_id }) => case_id === caseId);
      return Promise.all(waiting.map(async (photo) => ({ ...photo, file: await readPhoto(photo) })));
    },
    staleTime: 0,
  });
