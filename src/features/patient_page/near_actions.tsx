import { useWording } from '../../core/text/wording';
import { QuickActionTile } from '../../core/ui/lists/quick_action_tile';
import styles from './near_actions.module.css';
import type { OpenedPatient, PatientAction } from './patient_actions';

/** What a professional most often does for such a patient; everything else stands in the menu. */
export function NearActions({ actions, patient }: { actions: PatientAction[]; patient: OpenedPatient }) {
  const text = useWording();
  return (
    <div className={styles.actions}>
      {actions.map(({ icon, label, forPrescribers, open }) => (
        <QuickActionTile
          key={text(label)}
          icon={icon}
          label={text(label)}
          tone={forPrescribers ? 'teal' : 'blue'}
          onPress={() => open(patient)}
        />
      ))}
    </div>
  );
}
