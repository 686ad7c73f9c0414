import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import { useFormField } from '../../../core/form/form_field';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { TextField } from '../../../core/ui/fields/text_field';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeColor, measurementTypeLabel } from '../readings/measurement_types';
import styles from './monitoring_plan.module.css';
import {
  allCheckTimesValid,
  changeChoice,
  type PlanChoice,
  planChoicesOf,
  planParameterTypes,
} from './plan_items';
import { Stepper } from './stepper_row';

/** What is to be measured, how often, and at which hours. */
export function PlanItemsField({ name }: { name: string }) {
  const { value, change } = useFormField(name);
  const choices = planChoicesOf(value);
  return planParameterTypes.map((type) => (
    <PlanParameter
      key={type}
      type={type}
      choice={choices.find((choice) => choice.type === type && choice.isChosen)}
      onChange={(changes) => change(changeChoice(choices, type, changes))}
    />
  ));
}

interface PlanParameterProps {
  type: MeasurementTypeCode;
  /** None as long as it isn't part of the plan. */
  choice?: PlanChoice;
  onChange: (changes: Partial<PlanChoice>) => void;
}

function PlanParameter({ type, choice, onChange }: PlanParameterProps) {
  const pickLocalized = usePickLocalized();
  const name = measurementTypeLabel(pickLocalized, type);
  return (
    <div>
      <CheckRow
        label={
          <span className={styles.parameter} style={toneStyle(measurementTypeColor(type))}>
            {measurementTypeIcon(type)}
            {name}
          </span>
        }
        checked={choice !== undefined}
        onChange={(isChosen) => onChange({ isChosen })}
      />
      {choice && (
        <div className={styles.frequency}>
          <Stepper
            label={pickLocalized(`Fréquence : ${name}`, `Frequency: ${name}`)}
            isLabelHidden
            value={choice.count}
            least={1}
            most={12}
            onChange={(count) => onChange({ count })}
          />
          <SegmentedChoice
            label={pickLocalized(`Par jour ou par semaine : ${name}`, `Per day or per week: ${name}`)}
            options={[
              { value: 'day', label: pickLocalized('/ jour', '/ day') },
              { value: 'week', label: pickLocalized('/ sem.', '/ week') },
            ]}
            value={choice.perDay ? 'day' : 'week'}
            onChange={(span) => onChange({ perDay: span === 'day' })}
          />
        </div>
      )}
      {choice?.perDay && (
        <TextField
          label={pickLocalized('Horaires de contrôle (ex. 08:00, 20:00)', 'Check times (e.g. 08:00, 20:00)')}
          value={choice.times}
          error={allCheckTimesValid(choice.times) ? null : 'Format HH:MM'}
          onChange={(times) => onChange({ times })}
        />
      )}
    </div>
  );
}
