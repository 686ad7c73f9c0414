import { useState } from 'react';
import IcRoundChevronLeft from '~icons/ic/round-chevron-left';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { CycleReport } from '../../../../contract/maternity/cycle';
import { useToday } from '../../../core/state/today';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';
import { useWording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { Card } from '../../../core/ui/lists/card';
import visuallyHidden from '../../../core/ui/visually_hidden.module.css';
import styles from './cycle.module.css';
import { type CycleDay, cycleDay, loggedDays, monthGrid } from './cycle_calendar';

interface MonthCalendarProps {
  report: CycleReport;
  /** A day is being saved. */
  busy: boolean;
  onPress: (day: CycleDay) => void;
}

/** What a mark means, also for who can't see its colour. */
const marks = {
  isLogged: ['Règles (cochées)', 'Period (logged)'],
  isExpected: ['Règles prévues', 'Expected period'],
  isFertile: ['Période fertile', 'Fertile window'],
  isOvulation: 'Ovulation',
} as const satisfies { [Mark in keyof CycleDay]?: Wording };

/** The attributes by which a day is drawn. */
const look = (day: Partial<CycleDay>) => ({
  className: styles.day,
  'data-logged': day.isLogged || undefined,
  'data-expected': day.isExpected || undefined,
  'data-fertile': day.isFertile || undefined,
  'data-ovulation': day.isOvulation || undefined,
  'data-today': day.isToday || undefined,
});

const weekdays = (pickLocalized: PickLocalized): string[] =>
  pickLocalized('L M M J V S D', 'M T W T F S S').split(' ');

/** The days of one month: what she has logged, and what can be expected. */
export function MonthCalendar({ report, busy, onPress }: MonthCalendarProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const today = useToday();
  const [visibleMonth, setVisibleMonth] = useState(() => new Date(today.getFullYear(), today.getMonth(), 1));
  const turn = (by: number) =>
    setVisibleMonth(new Date(visibleMonth.getFullYear(), visibleMonth.getMonth() + by, 1));
  const { before, days } = monthGrid(visibleMonth);
  const logged = loggedDays(report);

  const nameOf = (day: CycleDay): string => {
    const meanings = Object.entries(marks).flatMap(([mark, word]) =>
      day[mark as keyof typeof marks] ? text(word) : [],
    );
    return [format.date(day.date), ...meanings].join(', ');
  };
  return (
    <>
      <Card>
        <div className={styles.month}>
          <IconButton
            label={pickLocalized('Mois précédent', 'Previous month')}
            icon={<IcRoundChevronLeft />}
            onPress={() => turn(-1)}
          />
          <h2 aria-live="polite">{format.monthTitle(visibleMonth)}</h2>
          <IconButton
            label={pickLocalized('Mois suivant', 'Next month')}
            icon={<IcRoundChevronRight />}
            onPress={() => turn(1)}
          />
        </div>
        <div className={styles.grid}>
          {weekdays(pickLocalized).map((weekday, index) => (
            <span key={index} className={styles.weekday} aria-hidden="true">
              {weekday}
            </span>
          ))}
          {Array.from({ length: before }, (_, index) => (
            <span key={`before ${index}`} />
          ))}
          {days.map((date) => {
            const day = cycleDay(report, date, today, logged);
            return (
              <button
                key={day.day}
                type="button"
                className={styles.place}
                aria-pressed={day.isLogged}
                disabled={busy || day.isFuture}
                onClick={() => onPress(day)}
              >
                <span className={visuallyHidden.hidden}>{nameOf(day)}</span>
                <span {...look(day)} aria-hidden="true">
                  {date.getDate()}
                </span>
              </button>
            );
          })}
        </div>
      </Card>
      <ul className={styles.legend}>
        {Object.entries(marks).map(([mark, word]) => (
          <li key={mark}>
            <span {...look({ [mark]: true })} aria-hidden="true" />
            {text(word)}
          </li>
        ))}
      </ul>
    </>
  );
}
