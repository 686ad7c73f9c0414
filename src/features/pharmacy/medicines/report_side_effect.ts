import type { ReactNode } from 'react';
import { aboutSamePatient, type RepresentedPatientSelection } from '../../../core/account/active_patient';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import type { AdverseEventAdvice } from './side_effect_dialog';

const dialog = lazyForm(async () => (await import('./side_effect_dialog')).SideEffectDialog);
const adviceDialog = lazyForm(async () => (await import('./side_effect_dialog')).AdviceDialog);

/** Tells the care team of a patient what she feels, and her what to do about it; a child is named. */
export async function reportSideEffect(
  patientId: string,
  about: RepresentedPatientSelection | null,
): Promise<void> {
  const show = <Answer>(view: ReactNode) => pushView<Answer>(aboutSamePatient(about, view), 'dialog');
  const advice = await show<AdverseEventAdvice>(dialog({ patientId }));
  if (advice) await show(adviceDialog(advice));
}
