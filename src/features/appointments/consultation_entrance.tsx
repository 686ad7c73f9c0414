import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import styles from './consultation_entrance.module.css';

interface ConsultationEntranceProps {
  appointmentId: string;
  isOpen: boolean;
  iAmDoctor: boolean;
}

/** The way into a teleconsultation, and when it opens. */
export function ConsultationEntrance({ appointmentId, isOpen, iAmDoctor }: ConsultationEntranceProps) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.entrance}>
      <PrimaryButton
        icon={<IcRoundPlayArrow />}
        label={
          iAmDoctor
            ? pickLocalized('Démarrer la consultation', 'Start the consultation')
            : pickLocalized('Rejoindre la consultation', 'Join the consultation')
        }
        disabled={!isOpen}
        onPress={() => push(`/teleconsult/${encodeURIComponent(appointmentId)}`)}
      />
      {!isOpen && (
        <p className={styles.hint}>
          {pickLocalized(
            "Le bouton s'active une heure avant l'heure prévue.",
            'The button turns on one hour before the scheduled time.',
          )}
        </p>
      )}
    </div>
  );
}
