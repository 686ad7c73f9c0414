import { lazyForm } from '../../core/navigation/lazy_page';
import { push, pushView, returnTo } from '../../core/navigation/page_stack';
import { openConsultations } from '../teleconsultation/open_consultations';
import type { CalledPatient } from './immediate_consultation_dialog';

const immediateConsultation = lazyForm(
  async () => (await import('./immediate_consultation_dialog')).ImmediateConsultationDialog,
);

/** A professional calls a patient to a consultation right now, and goes there; it ends when that page has closed. */
export async function startImmediateConsultation(patient: CalledPatient): Promise<void> {
  // They are talking already: another consultation would leave the first one open below.
  const open = openConsultations.get(patient.patientId);
  if (open) return returnTo(`/teleconsult/${open}`);
  const appointmentId = await pushView<string>(immediateConsultation(patient), 'dialog');
  if (appointmentId) await push(`/teleconsult/${appointmentId}`);
}
