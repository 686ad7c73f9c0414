import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import styles from '../readings/readings_note.module.css';

interface HowAlertsEndProps {
  /** They can be acknowledged right here. */
  isHere?: boolean;
}

/** Stands below the alerts of a patient, for whoever cares for her. */
export function HowAlertsEnd({ isHere = false }: HowAlertsEndProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p className={styles.note}>
        {pickLocalized(
          "Une alerte se termine quand elle est prise en compte et que la mesure suivante n'est plus dangereuse.",
          'An alert ends once it has been acknowledged and the next reading is no longer dangerous.',
        )}
      </p>
      {!isHere && (
        <TextButton
          label={pickLocalized('Ouvrir les tâches et alertes', 'Open tasks and alerts')}
          onPress={() => void push('/tasks?tab=alerts')}
        />
      )}
    </>
  );
}
