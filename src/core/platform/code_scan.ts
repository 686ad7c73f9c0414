import { type Camera, openCamera } from './camera';
import { openCodeReader } from './code_reader';

const pauseBetweenPictures = 100;
const longestText = 512;

/** The first text that can be one of ours; other codes that the camera happens to see are passed over. */
export function pickScannedText(texts: readonly string[]): string | null {
  const isUsable = (text: string) => text !== '' && text.length <= longestText && !text.includes('\n');
  return texts.map((text) => text.trim()).find(isUsable) ?? null;
}

/**
 * Shows what the camera sees and answers the first text that it reads. The camera is on only while the preview
 * can be seen, and goes off with the signal.
 */
export async function scanForCode(
  preview: HTMLVideoElement,
  leaving: AbortSignal,
  onCamera: (camera: Camera | null) => void,
): Promise<string> {
  const reader = openCodeReader(leaving);
  // A failure is told once the camera has started; until then nobody waits for it.
  reader.catch(() => {});
  for (;;) {
    while (!isSeen(preview)) await pause(leaving);
    const covered = new AbortController();
    try {
      const camera = await openCamera(AbortSignal.any([leaving, covered.signal]));
      onCamera(camera);
      preview.srcObject = camera.stream;
      await preview.play();
      const read = await reader;
      while (isSeen(preview)) {
        const text = pickScannedText(await read(preview));
        leaving.throwIfAborted();
        if (text != null) return text;
        await pause(leaving);
      }
    } finally {
      covered.abort();
      onCamera(null);
    }
  }
}

/** Neither another application nor the lock lies over it. */
const isSeen = (preview: HTMLVideoElement): boolean =>
  !document.hidden && getComputedStyle(preview).visibility === 'visible';

async function pause(leaving: AbortSignal): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, pauseBetweenPictures));
  leaving.throwIfAborted();
}
