import { localNow } from '../../core/state/server_clock';
import { countedInEnglish, countedInFrench } from '../../core/text/counted';
import { formatIsoDate } from '../../core/text/dates';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import visuallyHidden from '../../core/ui/visually_hidden.module.css';
import styles from './free_days_calendar.module.css';
import { calendarDays } from './free_slots';

interface FreeDaysCalendarProps {
  /** How many slots are free, by the day. */
  free: ReadonlyMap<string, number>;
  chosen: string | null;
  onChoose: (day: string) => void;
}

/** This week and the next, with the days on which a slot is free. */
export function FreeDaysCalendar({ free, chosen, onChoose }: FreeDaysCalendarProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const weekday = new Intl.DateTimeFormat(useLanguage(), { weekday: 'narrow', timeZone: 'UTC' });
  const days = calendarDays();
  const today = formatIsoDate(localNow());
  return (
    <div>
      <div className={styles.calendar}>
        {days.slice(0, 7).map((day) => (
          <span key={day} className={styles.weekday} aria-hidden="true">
            {weekday.format(new Date(day))}
          </span>
        ))}
        {days.map((day) => {
          const date = Number(day.slice(-2));
          const count = day < today ? 0 : (free.get(day) ?? 0);
          if (count === 0) {
            return (
              <span key={day} className={styles.day}>
                {date}
              </span>
            );
          }
          const slots = pickLocalized(
            countedInFrench(count, 'créneau libre', 'créneaux libres'),
            countedInEnglish(count, 'free slot'),
          );
          return (
            <button
              key={day}
              type="button"
              className={`${styles.day} ${styles.free}`}
              aria-pressed={day === chosen}
              onClick={() => onChoose(day)}
            >
              <span className={visuallyHidden.hidden}>{`${format.dayTitle(day)}, ${slots}`}</span>
              <span aria-hidden="true">{date}</span>
              <span className={styles.count} aria-hidden="true">
                {count}
              </span>
            </button>
          );
        })}
      </div>
      <p className={styles.note}>
        {pickLocalized(
          'Jours en couleur : le médecin consulte et des créneaux sont libres.',
          'Coloured days: the doctor consults and slots are free.',
        )}
      </p>
    </div>
  );
}
