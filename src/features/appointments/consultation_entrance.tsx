import type { ReactNode } from 'react';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import styles from './consultation_entrance.module.css';

interface ConsultationEntranceProps {
  appointmentId: string;
  iAmDoctor: boolean;
  disabled?: boolean;
  /** Stands below the button: when it opens. */
  hint: ReactNode;
}

/** The way into a teleconsultation. */
export function ConsultationEntrance({
  appointmentId,
  iAmDoctor,
  disabled,
  hint,
}: ConsultationEntranceProps) {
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
        disabled={disabled}
        onPress={() => push(`/teleconsult/${encodeURIComponent(appointmentId)}`)}
      />
      {hint && <p className={styles.hint}>{hint}</p>}
    </div>
  );
}
