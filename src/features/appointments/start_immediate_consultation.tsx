import { useRef, useState } from 'react';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import type { ConsultationMode } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { SegmentedChoice } from '../../core/ui/fields/segmented_choice';
import { TextField } from '../../core/ui/fields/text_field';
import { AppointmentsRepository, consultationModeLabel } from './appointments';

/** A professional calls a patient to a consultation right now, and goes there; it ends when that page has closed. */
export async function startImmediateConsultation(patientId: string): Promise<void> {
  const appointmentId = await pushView<string>(
    <ImmediateConsultationDialog patientId={patientId} />,
    'dialog',
  );
  if (appointmentId) await push(`/teleconsult/${appointmentId}`);
}

/** A consultation that somebody has begun lately is still the one that she means. */
const recently = 600_000;

/** The consultation that an earlier try has begun after all, when only its answer was lost. */
async function findBegun(patientId: string): Promise<string | undefined> {
  const begun = (await AppointmentsRepository.listAppointments()).find(
    (appointment) =>
      appointment.immediate &&
      appointment.status === 'confirmed' &&
      appointment.patientId === patientId &&
      Date.now() - appointment.startsAt.getTime() < recently,
  );
  return begun?.id;
}

function ImmediateConsultationDialog({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const [mode, setMode] = useState<ConsultationMode>('VIDEO');
  const [reason, setReason] = useState('');
  const hasTried = useRef(false);
  return (
    <SavingDialog
      title={pickLocalized('Consultation immédiate', 'Immediate consultation')}
      saveLabel={pickLocalized('Démarrer', 'Start')}
      save={async () => {
        const begun = hasTried.current && (await findBegun(patientId));
        if (begun) return begun;
        hasTried.current = true;
        const id: unknown = await callAppRpc('start_immediate_consultation', {
          p_patient: patientId,
          p_mode: mode,
          p_reason: reason.trim() || null,
        });
        if (typeof id !== 'string') throw new TypeError('The appointment has no id');
        return id;
      }}
    >
      <p>
        {pickLocalized(
          'Le patient est prévenu et rejoint la consultation depuis son téléphone.',
          'The patient is notified and joins the consultation from their phone.',
        )}
      </p>
      <SegmentedChoice<ConsultationMode>
        label={pickLocalized('Mode de consultation', 'Consultation mode')}
        options={[
          { value: 'VIDEO', label: consultationModeLabel(pickLocalized, 'VIDEO'), icon: <IcRoundVideocam /> },
          { value: 'AUDIO', label: consultationModeLabel(pickLocalized, 'AUDIO'), icon: <IcRoundCall /> },
        ]}
        value={mode}
        onChange={setMode}
      />
      <TextField
        label={pickLocalized('Motif', 'Reason')}
        maxLength={300}
        value={reason}
        onChange={setReason}
      />
    </SavingDialog>
  );
}
