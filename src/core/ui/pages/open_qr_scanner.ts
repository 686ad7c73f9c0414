import { lazyPage } from '../../navigation/lazy_page';
import { pushView } from '../../navigation/page_stack';

const scanner = lazyPage(async () => (await import('./qr_scanner_page')).QrScannerPage);

/**
 * Reads a QR code with the camera. Resolves with its text, or with nothing when the person leaves without one;
 * then offer a field to type it.
 */
export const openQrScanner = (title: string): Promise<string | undefined> =>
  pushView<string>(scanner({ title }));
