import { usePickLocalized } from '../../text/language';
import styles from './presence_dot.module.css';

/** Whether a person can be reached now; its border keeps it visible over a photo. */
export function PresenceDot({ available, size }: { available: boolean; size: number }) {
  const pickLocalized = usePickLocalized();
  return (
    <span
      role="img"
      aria-label={
        available ? pickLocalized('Disponible', 'Available') : pickLocalized('Indisponible', 'Unavailable')
      }
      className={available ? styles.available : styles.away}
      style={{ width: size, height: size }}
    />
  );
}
