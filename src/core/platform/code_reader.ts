/** Answers the texts of the QR codes that the picture of a camera shows. */
export type CodeReader = (video: HTMLVideoElement) => Promise<string[]>;

interface BrowserDetector {
  detect(source: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}
interface BrowserDetectorClass {
  new (options: { formats: string[] }): BrowserDetector;
  getSupportedFormats(): Promise<string[]>;
}

/** Most phones read codes themselves; elsewhere a small library does it, which is loaded only then. */
export async function openCodeReader(): Promise<CodeReader> {
  const Detector = (globalThis as { BarcodeDetector?: BrowserDetectorClass }).BarcodeDetector;
  const formats = await Detector?.getSupportedFormats().catch((): string[] => []);
  if (!Detector || !formats?.includes('qr_code')) return openLibraryReader();
  const detector = new Detector({ formats: ['qr_code'] });
  let library: CodeReader | null = null;
  return async (video) => {
    if (library) return library(video);
    try {
      return (await detector.detect(video)).map((code) => code.rawValue);
    } catch {
      // Some phones promise it and can't, for instance while their services are being updated.
      library = await openLibraryReader();
      return [];
    }
  };
}

const longestSide = 1280;

/**
 * The library misses some codes that are seen at an angle, depending on the side. Every other picture is turned
 * by 45°, which finds a good part of those.
 */
async function openLibraryReader(): Promise<CodeReader> {
  const { decodeQR } = await import('qr/decode.js');
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('No memory for a canvas');
  let isTurned = false;
  return async (video) => {
    const { videoWidth, videoHeight } = video;
    const scale = Math.min(1, longestSide / Math.max(videoWidth, videoHeight));
    canvas.width = videoWidth * scale;
    canvas.height = videoHeight * scale;
    context.translate(canvas.width / 2, canvas.height / 2);
    if (isTurned) context.rotate(Math.PI / 4);
    isTurned = !isTurned;
    context.scale(scale, scale);
    context.drawImage(video, -videoWidth / 2, -videoHeight / 2);
    try {
      return [decodeQR(context.getImageData(0, 0, canvas.width, canvas.height))];
    } catch {
      return [];
    }
  };
}
