import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import type { JsonMap } from '../../../core/backend/json_map';
import { addressOf, type FormMap, mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { typedNow } from '../../../core/offline/written_moment';
import { preferGlucoseUnit } from '../../../core/patient/preferred_unit';
import { useLanguage } from '../../../core/text/language';
import { formatQuantity } from '../../../core/text/numbers';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { changeNotes } from './bedside_notes';
import styles from './nursing.module.css';
import { type VitalName, vitalField, vitalQuestion, vitalsPlace } from './vital_readings';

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
  const glucoseUnit = isInMilligrams ? 'mg/dL' : 'mmol/L';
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
        <VitalField
          notes={notes}
          name="glucose"
          unit={glucoseUnit}
          beside={{ isInMilligrams }}
          switchUnit={switchUnit}
        />
        <OutlinedButton label={glucoseUnit} onPress={switchUnit} />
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
  unit: string;
  /** Without it the figure would come back as another one. */
  beside?: JsonMap;
  /** Of a field beside which a button shows the unit. */
  switchUnit?: () => void;
}

function VitalField({ notes, name, unit, beside, switchUnit }: VitalFieldProps) {
  const text = useWording();
  const language = useLanguage();
  const value = useStore(notes.state, ({ values }) => textOf(mapAt(values, vitalsPlace)[name]));
  const problem = useStore(notes.state, ({ problems }) => problems[addressOf(vitalsPlace, name)]);
  const write = (typed: JsonMap) => {
    const times = Object.fromEntries(Object.keys(typed).map((each) => [each, typedNow()]));
    const typedAt = { ...mapAt(notes.values(), [...vitalsPlace, 'typedAt']), ...times };
    changeNotes(notes, 'vitals', { ...beside, ...typed, typedAt });
  };
  const meant = problem && vitalQuestion(name, unit).meant?.(value, mapAt(notes.values(), vitalsPlace));
  const writeMeant = (numbers: JsonMap) =>
    write(
      Object.fromEntries(
        Object.entries(numbers).map(([each, number]) => [each, formatQuantity(language, Number(number))]),
      ),
    );
  return (
    <DecimalInputField
      label={text(vitalField(name).label)}
      suffix={switchUnit ? undefined : unit}
      error={problem && text(problem)}
      meant={
        meant ? { text: text(meant.text), write: switchUnit ?? (() => writeMeant(meant.answers)) } : null
      }
      value={value}
      onChange={(typed) => write({ [name]: typed })}
    />
  );
}
