import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { PresenceDot } from '../../../core/ui/facts/presence_dot';
import { Spinner } from '../../../core/ui/pages/spinner';
import styles from './availability_toggle.module.css';
import { myCallAvailabilityProvider, useToggleCallAvailability } from './call_availability';

/** Whether the signed-in person takes calls; she counts as available as long as nobody knows. */
export function AvailabilityToggle() {
  const pickLocalized = usePickLocalized();
  const isAvailable = useQuery(myCallAvailabilityProvider).data ?? true;
  const toggleCallAvailability = useToggleCallAvailability();
  return (
    <button
      type="button"
      role="switch"
      aria-checked={isAvailable}
      aria-label={pickLocalized('Disponible pour les appels', 'Available for calls')}
      className={styles.switch}
      onClick={() => !toggleCallAvailability.isPending && toggleCallAvailability.mutate(isAvailable)}
    >
      <span className={styles.track}>
        {toggleCallAvailability.isPending ? <Spinner /> : <PresenceDot available={isAvailable} size={20} />}
      </span>
      {isAvailable ? pickLocalized('Disponible', 'Available') : pickLocalized('Indisponible', 'Unavailable')}
    </button>
  );
}
