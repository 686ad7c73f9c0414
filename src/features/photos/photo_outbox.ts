import { queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import type { PhotoSource } from '../../../contract/photos';
import { currentHolders } from '../../core/account/holders';
import { callAppRpc } from '../../core/backend/backend';
import { uploadFile } from '../../core/backend/storage';
import { mustStillBe, signedInUserId } from '../../core/backend/stored_session';
import { AppError } from '../../core/errors/app_error';
import { outbox } from '../../core/offline/outbox';
import { casePhotoFileName, casePhotoProvider, photoBucket } from './case_photo_file';
import { type PhotoCase, photoCases } from './photo_cases';

/** A photo that lies on this phone until the backend has it. */
export interface WaitingPhoto {
  /** Where it will lie. By it the backend knows it again. */
  path: string;
  case_id: string;
  source: PhotoSource;
}

const fileOf = ({ path }: WaitingPhoto): string => `photo-${path.split('/').at(-1)?.replace('.jpg', '')}`;

/** The photo that is on its way, and how much of it has gone. */
export const photoSendingProvider = create<{ path: string | null; share: number | null }>(() => ({
  path: null,
  share: null,
}));

const photos = outbox<WaitingPhoto>('tuvela.photo_outbox.v1', {
  idOf: ({ path }) => path,
  fileOf,
  async send([photo]) {
    try {
      await addCasePhoto(photo);
    } finally {
      photoSendingProvider.setState({ path: null, share: null });
    }
    return [];
  },
});

async function readPhoto(photo: WaitingPhoto): Promise<Blob | null> {
  const bytes = await photos.readFile(photo);
  return bytes && new Blob([bytes], { type: 'image/jpeg' });
}

async function addCasePhoto(photo: WaitingPhoto): Promise<void> {
  const { path, case_id, source } = photo;
  const sender = signedInUserId();
  const file = await readPhoto(photo);
  if (!file) throw new AppError('photoUnreadable', null);
  const onProgress = (share: number) => photoSendingProvider.setState({ path, share });
  await uploadFile({ bucket: photoBucket, path, file, contentType: 'image/jpeg', onProgress });
  mustStillBe(sender);
  const quality = { checklist_confirmed: true, source } as const;
  await callAppRpc('add_case_photo', { p_case: case_id, p_path: path, p_quality: quality });
  const holders = currentHolders();
  // It needn't come back over the same line to be seen.
  holders.setQueryData(casePhotoProvider(path).queryKey, file);
  await holders.invalidateQueries(photoCases);
}

/** Photos that wait for the network, or for their next try. */
export const PhotoOutbox = {
  ...photos,

  /** Answers once the photo is safe on this phone; `flush` sends it. */
  keep: ({ id, patient_id }: PhotoCase, photo: Blob, source: PhotoSource): Promise<void> =>
    photos.add({ path: `${patient_id}/${id}/${casePhotoFileName()}`, case_id: id, source }, photo),

  /** Fails with the reason as long as one of the case's photos is still here. */
  async flushCase(caseId: string): Promise<void> {
    const isOfCase = ({ case_id }: WaitingPhoto) => case_id === caseId;
    await photos.retry(isOfCase);
    const left = (await photos.read()).find(isOfCase);
    if (left) throw photos.failureOf(left);
  },
};

/** The photos of a case that are still only on this phone, the oldest first. */
export const waitingPhotosProvider = (caseId: string) =>
  queryOptions({
    queryKey: ['photo_outbox', caseId],
    queryFn: async () => {
      const waiting = (await photos.read()).filter(({ case_id }) => case_id === caseId);
      return Promise.all(waiting.map(async (photo) => ({ ...photo, file: await readPhoto(photo) })));
    },
    staleTime: 0,
  });
