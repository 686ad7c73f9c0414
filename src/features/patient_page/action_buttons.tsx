import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import styles from './action_buttons.module.css';
import { type OpenedPatient, patientActions } from './patient_actions';

interface ActionButtonsProps {
  patient: OpenedPatient;
  /** Whoever may not prescribe is offered less. */
  canPrescribe: boolean;
  /** Nobody has checked who the patient is. */
  isUnverified: boolean;
}

/** Everything that a professional can do for a patient, beside prescribing. */
export function ActionButtons({ patient, canPrescribe, isUnverified }: ActionButtonsProps) {
  const text = useWording();
  return (
    <div className={styles.actions}>
      {patientActions
        .filter(({ forPrescribers }) => canPrescribe || !forPrescribers)
        .filter(({ forUnverified }) => isUnverified || !forUnverified)
        .map(({ icon, label, isMain, open, Button }) => {
          if (Button)
            return <Button key={text(label)} icon={icon} label={text(label)} patientId={patient.patientId} />;
          const button = { icon, label: text(label), onPress: () => open?.(patient) };
          return isMain ? (
            <span key={text(label)} className={styles.filled}>
              <PrimaryButton {...button} />
            </span>
          ) : (
            <OutlinedButton key={text(label)} {...button} />
          );
        })}
    </div>
  );
}
