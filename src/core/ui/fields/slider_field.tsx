import { useId } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundRemove from '~icons/ic/round-remove';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { WhatAbout } from '../buttons/what_about';
import { FieldLabel } from './field_label';
import styles from './slider_field.module.css';

interface SliderFieldProps {
  /** Says the value too, with its unit: "Durée : 7 jours". */
  label: string;
  min: number;
  max: number;
  value: number;
  onChange: (value: number) => void;
}

/** A whole number from a range: the slider comes near it, the buttons hit it. */
export function SliderField({ label, min, max, value, onChange }: SliderFieldProps) {
  const pickLocalized = usePickLocalized();
  const id = useId();
  return (
    <div className={styles.field}>
      <FieldLabel text={label} htmlFor={id} />
      <div className={styles.row}>
        <WhatAbout value={label}>
          <IconButton
            label={pickLocalized('Moins', 'Less')}
            icon={<IcRoundRemove />}
            disabled={value <= min}
            onPress={() => onChange(value - 1)}
          />
          <input
            id={id}
            type="range"
            className={styles.slider}
            min={min}
            max={max}
            step={1}
            value={value}
            aria-valuetext={label}
            onChange={(event) => onChange(event.currentTarget.valueAsNumber)}
          />
          <IconButton
            label={pickLocalized('Plus', 'More')}
            icon={<IcRoundAdd />}
            disabled={value >= max}
            onPress={() => onChange(value + 1)}
          />
        </WhatAbout>
      </div>
    </div>
  );
}
