import { useState } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import { dayOf } from '../../../core/form/day_answer';
import { localNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { DateField } from '../../../core/ui/fields/date_field';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { SelectField } from '../../../core/ui/fields/select_field';
import { experienceText } from './experience_text';
import { experienceSince, practiceStartProblem, workingDays, workingYears } from './practice_start';
import styles from './practice_start_field.module.css';

interface PracticeStartFieldProps {
  /** At most one of the two is known; a day may only have been begun. */
  day: string | null;
  year: number | null;
  onChange: (day: string | null, year: number | null) => void;
}

/** Since when somebody has practised: a day, or only a year. */
export function PracticeStartField({ day, year, onChange }: PracticeStartFieldProps) {
  const pickLocalized = usePickLocalized();
  /** The date field keeps what is typed in it; another turn begins with an empty one. */
  const [turn, setTurn] = useState(0);
  const range = workingDays(localNow());
  const whole = dayOf(day) || null;
  const problem = practiceStartProblem(whole);
  const startAnew = (newYear: number | null) => {
    setTurn(turn + 1);
    onChange(null, newYear);
  };
  const title = pickLocalized("Début de l'exercice professionnel", 'Start of professional practice');
  return (
    <fieldset className={styles.field} aria-label={title}>
      <div aria-hidden="true">
        <FieldLabel text={title} />
      </div>
      <p className={styles.note}>
        {pickLocalized(
          'Date à laquelle vous avez commencé à exercer votre métier (pas la date du diplôme ni le début des études).',
          'When you started practising (not the diploma date nor the start of studies).',
        )}
      </p>
      <div className={styles.choice}>
        <DateField
          key={turn}
          label={pickLocalized('Date exacte', 'Exact date')}
          min={range.first}
          max={range.last}
          defaultValue={day ?? ''}
          onChange={(entered, typed) => onChange(typed || null, entered ? null : year)}
        />
        <span className={styles.or}>{pickLocalized('ou', 'or')}</span>
        <SelectField
          label={pickLocalized('Année seulement', 'Year only')}
          options={workingYears().map((each) => ({ value: each, label: each }))}
          value={whole == null && year != null ? String(year) : null}
          onChange={(chosen) => startAnew(Number(chosen))}
        />
        {(whole != null || year != null) && (
          <IconButton
            label={pickLocalized('Effacer', 'Clear')}
            icon={<IcRoundClose />}
            onPress={() => startAnew(null)}
          />
        )}
      </div>
      <p className={styles.experience}>
        {experienceText(pickLocalized, problem ? null : experienceSince(whole, year))}
      </p>
    </fieldset>
  );
}
