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
        .map((action) => {
          const { icon, isMain } = action;
          const label = text(action.label);
          if ('Button' in action)
            return <action.Button key={label} icon={icon} label={label} patientId={patient.patientId} />;
          const onPress = () => action.open(patient);
          return isMain ? (
            <span key={label} className={styles.filled}>
              <PrimaryButton {...{ icon, label, onPress }} />
            </span>
          ) : (
            <OutlinedButton key={label} {...{ icon, label, onPress }} />
          );
        })}
    </div>
  );
}
