import { useMutation, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { startImmediateConsultation } from '../appointments/start_immediate_consultation';
import styles from './patient_action_row.module.css';
import { type OpenedPatient, type PatientAction, patientActions } from './patient_actions';

/** While the workspace loads, and when it couldn't be read, nobody is offered what only prescribers may do. */
export const useCanPrescribe = (): boolean => useQuery(workspaceAccessProvider).data?.canPrescribe === true;

export function PatientActionRow(patient: OpenedPatient) {
  const pickLocalized = usePickLocalized();
  const canPrescribe = useCanPrescribe();
  return (
    <div className={styles.actions}>
      {canPrescribe && (
        <PrimaryButton
          label={pickLocalized('Consulter maintenant', 'Consult now')}
          icon={<IcRoundVideocam />}
          onPress={() => startImmediateConsultation(patient.patientId)}
        />
      )}
      {patientActions
        .filter(({ forPrescribers }) => canPrescribe || !forPrescribers)
        .map((action, index) => (
          <ActionButton key={index} action={action} patient={patient} />
        ))}
    </div>
  );
}

function ActionButton({ action, patient }: { action: PatientAction; patient: OpenedPatient }) {
  const text = useWording();
  const look = { icon: action.icon, label: text(action.label) };
  if ('send' in action) return <SendingButton {...look} send={() => action.send(patient)} />;
  return <OutlinedButton {...look} onPress={() => action.open(patient)} />;
}

function SendingButton({ send, ...look }: { icon: ReactNode; label: string; send: () => Promise<Wording> }) {
  const text = useWording();
  const request = useMutation({ mutationFn: send });
  // Whoever has left the patient by then isn't told.
  const tell = { onSuccess: (done: Wording) => showMessageSnack(text(done)), onError: showErrorSnack };
  return (
    <OutlinedButton {...look} busy={request.isPending} onPress={() => request.mutate(undefined, tell)} />
  );
}
