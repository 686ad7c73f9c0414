import { localNow } from '../../../core/state/server_clock';
import { useNow } from '../../../core/state/use_now';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import styles from './checks_dialog.module.css';

/** When somebody takes a medicine first who begins now. The hour that has just struck is that of the next day. */
export function firstDose(hours: readonly string[], now: Date): Date | null {
  const days = [now, dayFrom(now, 1)];
  const doses = days.flatMap((day) => hours.map((hour) => new Date(`${formatIsoDate(day)}T${hour}`)));
  return doses.filter((dose) => dose > now).sort((one, other) => Number(one) - Number(other))[0] ?? null;
}

/** Read before one signs: at a bed the nurses give it from then on, and nothing before that. */
export function FirstDoses({ hoursOf }: { hoursOf: readonly (readonly string[])[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  useNow();
  const now = localNow();
  return (
    <section className={styles.doses}>
      <h3>{pickLocalized('Première prise, en commençant maintenant', 'First dose, when starting now')}</h3>
      <ul className={styles.hours}>
        {hoursOf.map((hours, index) => (
          <li key={index}>
            {pickLocalized('Médicament', 'Medicine')} {index + 1} — {format.moment(firstDose(hours, now))}
          </li>
        ))}
      </ul>
    </section>
  );
}
