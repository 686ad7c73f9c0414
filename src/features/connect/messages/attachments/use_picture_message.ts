import { useState } from 'react';
import { preparePhoto } from '../../../../core/platform/photo';
import { pickPicture } from '../../../../core/platform/picture_picker';

/** A picture as it travels. Whoever sends it again sends the same ids, so that it arrives once. */
export interface PictureMessage {
  file: Blob;
  /** Of the message. */
  clientId: string;
  /** Of the stored file. */
  fileId: string;
}

export type SendPicture = (message: PictureMessage, onProgress: (share: number) => void) => Promise<unknown>;

interface Attempt {
  picked: File;
  message: PictureMessage | null;
  share: number | null;
  failure: unknown;
}

const isSameFile = (one: File, other: File): boolean =>
  one.name === other.name && one.size === other.size && one.lastModified === other.lastModified;

const prepare = async (picked: File): Promise<PictureMessage> => ({
  file: await preparePhoto(picked, {
    maxSize: 1600,
    quality: 0.7,
    type: picked.name.toLowerCase().endsWith('.png') ? 'image/png' : 'image/jpeg',
  }),
  clientId: crypto.randomUUID(),
  fileId: crypto.randomUUID(),
});

/** Sends a picture from the gallery at once; one that has failed stays until she sends it again or removes it. */
export function usePictureMessage(send: SendPicture) {
  const [attempt, setAttempt] = useState<Attempt | null>(null);
  const change = (part: Partial<Attempt>) => setAttempt((before) => before && { ...before, ...part });

  const run = async (picked: File, before: PictureMessage | null) => {
    setAttempt({ picked, message: before, share: null, failure: null });
    try {
      const message = before ?? (await prepare(picked));
      change({ message });
      await send(message, (share) => change({ share }));
      setAttempt(null);
    } catch (failure) {
      change({ failure });
    }
  };

  return {
    attempt,
    isSending: attempt !== null && attempt.failure === null,
    pickAndSendImage: async () => {
      const picked = await pickPicture('gallery');
      if (!picked) return;
      await run(picked, attempt && isSameFile(attempt.picked, picked) ? attempt.message : null);
    },
    sendAgain: () => attempt && run(attempt.picked, attempt.message),
    remove: () => setAttempt(null),
  };
}

export type PictureSending = ReturnType<typeof usePictureMessage>;
