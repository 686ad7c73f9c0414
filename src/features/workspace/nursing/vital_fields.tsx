import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import type { JsonMap } from '../../../core/backend/json_map';
import { addressOf, type FormMap, mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { preferGlucoseUnit } from '../../measurements/readings/preferred_unit';
import { changeNotes } from './bedside_notes';
import styles from './nursing.module.css';
import { typedNow, type VitalName, vitalField, vitalsPlace } from './vital_readings';

interface VitalFieldsProps {
  notes: FormMap;
  /** In which unit the meter shows the glucose. */
  isInMilligrams: boolean;
  onUnit: (isInMilligrams: boolean) => void;
}

/** What can be typed in on one round. */
export function VitalFields({ notes, isInMilligrams, onUnit }: VitalFieldsProps) {
  const switchUnit = () => {
    onUnit(!isInMilligrams);
    changeNotes(notes, 'vitals', { isInMilligrams: !isInMilligrams });
    preferGlucoseUnit(isInMilligrams ? 'mmol/L' : 'mg/dL');
  };
  const field = (name: VitalName) => <VitalField notes={notes} name={name} unit={vitalField(name).unit} />;
  return (
    <div className={styles.vitals}>
      {field('temperature')}
      <Pair>
        {field('systolic')}
        {field('diastolic')}
      </Pair>
      {field('pulse')}
      {field('breathing')}
      {field('saturation')}
      <div className={styles.withUnit}>
        <VitalField notes={notes} name="glucose" beside={{ isInMilligrams }} />
        <OutlinedButton label={isInMilligrams ? 'mg/dL' : 'mmol/L'} onPress={switchUnit} />
      </div>
      <Pair>
        {field('weight')}
        {field('height')}
      </Pair>
      <Pair>
        {field('head')}
        {field('arm')}
      </Pair>
      <Pair>
        {field('pain')}
        {field('glasgow')}
      </Pair>
      {field('urine')}
    </div>
  );
}

const Pair = ({ children }: { children: ReactNode }) => <div className={styles.pair}>{children}</div>;

interface VitalFieldProps {
  notes: FormMap;
  name: VitalName;
  unit?: string;
  /** Without it the figure would come back as another one. */
  beside?: JsonMap;
}

function VitalField({ notes, name, unit, beside }: VitalFieldProps) {
  const text = useWording();
  const value = useStore(notes.state, ({ values }) => textOf(mapAt(values, vitalsPlace)[name]));
  const problem = useStore(notes.state, ({ problems }) => problems[addressOf(vitalsPlace, name)]);
  return (
    <DecimalInputField
      label={text(vitalField(name).label)}
      suffix={unit}
      error={problem && text(problem)}
      value={value}
      onChange={(typed) => {
        const typedAt = { ...mapAt(notes.values(), [...vitalsPlace, 'typedAt']), [name]: { ...typedNow() } };
        changeNotes(notes, 'vitals', { ...beside, [name]: typed, typedAt });
      }}
    />
  );
}
