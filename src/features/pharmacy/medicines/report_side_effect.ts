import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import type { AdverseEventAdvice } from './side_effect_dialog';

const dialog = lazyForm(async () => (await import('./side_effect_dialog')).SideEffectDialog);
const adviceDialog = lazyForm(async () => (await import('./side_effect_dialog')).AdviceDialog);

/** Tells the care team of a patient what she feels, and her what to do about it; a child is named. */
export async function reportSideEffect(patientId: string, name?: string): Promise<void> {
  const advice = await pushView<AdverseEventAdvice>(dialog({ patientId, name }), 'dialog');
  if (advice) await pushView(adviceDialog(advice), 'dialog');
}
