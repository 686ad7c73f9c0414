import { useMutation, useQuery } from '@tanstack/react-query';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { showErrorSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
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
  const opening = useMutation({ mutationFn: async () => action.open(patient), onError: showErrorSnack });
  return (
    <OutlinedButton
      label={text(action.label)}
      icon={action.icon}
      busy={opening.isPending}
      onPress={opening.mutate}
    />
  );
}
