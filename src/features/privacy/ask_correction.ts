import { lazyForm } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import type { Mistake } from './privacy_request_sheet';

const correctionSheet = lazyForm(async () => (await import('./privacy_request_sheet')).CorrectionSheet);

/** Asks for something to be marked as wrong that a family has noted itself. */
export const askCorrection = (mistake: Mistake) => void pushView(correctionSheet(mistake), 'sheet');
