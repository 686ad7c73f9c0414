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
export async function openCodeReader(leaving: AbortSignal): Promise<CodeReader> {
  const Detector = (globalThis as { BarcodeDetector?: BrowserDetectorClass }).BarcodeDetector;
  const formats = await Detector?.getSupportedFormats().catch((): string[] => []);
  if (!Detector || !formats?.includes('qr_code')) return openLibraryReader(leaving);
  const detector = new Detector({ formats: ['qr_code'] });
  let library: CodeReader | null = null;
  return async (video) => {
    if (library) return library(video);
    try {
      return (await detector.detect(video)).map((code) => code.rawValue);
    } catch {
      // Some phones promise it and can't, for instance while their services are being updated.
      library = openLibraryReader(leaving);
      return [];
    }
  };
}

/**
 * Looking through a picture takes a weak phone a third of a second. It happens aside, so that the page answers
 * taps meanwhile.
 */
function openLibraryReader(leaving: AbortSignal): CodeReader {
  leaving.throwIfAborted();
  const worker = new Worker(new URL('./code_reading_worker.ts', import.meta.url), { type: 'module' });
  const ending = new Promise<never>((_resolve, reject) => {
    worker.onerror = () => reject(new Error('The code reader could not be started'));
    leaving.addEventListener('abort', () => {
      worker.terminate();
      reject(leaving.reason);
    });
  });
  // Told to whoever reads next.
  ending.catch(() => {});
  return async (video) => {
    const picture = await createImageBitmap(video);
    const codes = new Promise<string[]>((resolve) => {
      worker.onmessage = ({ data }: MessageEvent<string[]>) => resolve(data);
    });
    worker.postMessage(picture, [picture]);
    return Promise.race([codes, ending]);
  };
}
