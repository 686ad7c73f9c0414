import { useState } from 'react';
import { create } from 'zustand';
import { signedInUserId } from '../../../../core/backend/stored_session';
import { showMessageSnack } from '../../../../core/navigation/snack';
import { preparePhoto } from '../../../../core/platform/photo';
import { pickPicture } from '../../../../core/platform/picture_picker';
import { openConversationProvider } from '../../../../core/push/message_tick';
import { pickLocalized } from '../../../../core/text/language';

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

/**
 * By the person and her conversation: whoever leaves it while her picture is on its way finds there what has become of
 * it.
 */
const attemptsProvider = create<Record<string, Attempt | null>>(() => ({}));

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
export function usePictureMessage(conversationId: string, send: SendPicture) {
  const [key] = useState(() => `${signedInUserId()} ${conversationId}`);
  const attempt = attemptsProvider((attempts) => attempts[key] ?? null);
  const setAttempt = (next: Attempt | null) => attemptsProvider.setState({ [key]: next });
  const change = (part: Partial<Attempt>) => {
    const before = attemptsProvider.getState()[key];
    if (before) setAttempt({ ...before, ...part });
  };

  const run = async (picked: File, before: PictureMessage | null) => {
    setAttempt({ picked, message: before, share: null, failure: null });
    try {
      const message = before ?? (await prepare(picked));
      change({ message });
      await send(message, (share) => change({ share }));
      setAttempt(null);
    } catch (failure) {
      change({ failure });
      if (openConversationProvider.getState().id !== conversationId) tellUnsent();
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

const tellUnsent = (): void =>
  showMessageSnack(
    pickLocalized(
      'Image non envoyée : elle vous attend dans la conversation.',
      'Image not sent: it is waiting for you in the conversation.',
    ),
  );

export type PictureSending = ReturnType<typeof usePictureMessage>;
