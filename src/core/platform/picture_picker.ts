import { readPreference, writePreference } from '../state/preferences';

export type PictureSource = 'gallery' | 'camera' | 'frontCamera';

/** Held while the phone's own picker is open, so that the browser doesn't drop it with its answer. */
let openPicker: HTMLInputElement | null = null;

/**
 * Names the page from which the phone's camera is open, and stays when that has cost a phone short of memory the page,
 * and the photo with it.
 */
const cameraMark = 'tuvela.camera_opened_from';

/** Whether that has happened on this phone: its photos are then taken without leaving the page. */
export const hasCameraTakenPage = (): boolean => openPicker == null && Boolean(readPreference(cameraMark));

/** Whether it was this page, and just now. */
export const isPhotoLostHere = (): boolean =>
  openPicker == null && readPreference(cameraMark) === location.hash;

export const forgetLostPhoto = (): void => writePreference(cameraMark, 'lost');

/**
 * Opens the phone's gallery or camera; resolves with null when the person comes back without a picture. Call it
 * straight from a tap: the browser refuses it anywhere else.
 */
export function pickPicture(source: PictureSource): Promise<File | null> {
  const side = source === 'camera' ? 'environment' : 'user';
  return pickFile('image/*', source === 'gallery' ? undefined : side);
}

/** The same for a file of one of the types. */
export function pickFile(accept: string, capture?: 'environment' | 'user'): Promise<File | null> {
  const picker = document.createElement('input');
  openPicker = picker;
  picker.type = 'file';
  picker.accept = accept;
  if (capture) {
    picker.capture = capture;
    writePreference(cameraMark, location.hash);
  }
  return new Promise((resolve) => {
    const settle = () => {
      if (openPicker === picker) openPicker = null;
      if (capture) writePreference(cameraMark, '');
      resolve(picker.files?.[0] ?? null);
    };
    picker.onchange = settle;
    picker.oncancel = settle;
    picker.click();
  });
}
