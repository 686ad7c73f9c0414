import IcRoundAdd from '~icons/ic/round-add';
import IcRoundRemove from '~icons/ic/round-remove';
import { useFormField } from '../../../core/form/form_field';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import styles from './monitoring_plan.module.css';

interface StepperProps {
  label: string;
  isLabelHidden?: boolean;
  value: number;
  least: number;
  most: number;
  step?: number;
  onChange: (value: number) => void;
}

/** A number that two buttons move between its ends. */
export function Stepper({ label, isLabelHidden, value, least, most, step = 1, onChange }: StepperProps) {
  const pickLocalized = usePickLocalized();
  return (
    <fieldset className={styles.stepper} aria-label={label}>
      {!isLabelHidden && <span className={styles.stepperLabel}>{label}</span>}
      <WhatAbout value={label}>
        <IconButton
          label={pickLocalized('Moins', 'Less')}
          icon={<IcRoundRemove />}
          disabled={value - step < least}
          onPress={() => onChange(value - step)}
        />
        <output className={styles.count}>{value}</output>
        <IconButton
          label={pickLocalized('Plus', 'More')}
          icon={<IcRoundAdd />}
          disabled={value + step > most}
          onPress={() => onChange(value + step)}
        />
      </WhatAbout>
    </fieldset>
  );
}

interface StepperQuestion {
  name: string;
  label: Wording;
  start: number;
  least: number;
  most: number;
  step: number;
}

const numberFrom =
  (start: number) =>
  (value: unknown): number =>
    typeof value === 'number' ? value : start;

function StepperRow({ name, label, start, ...ends }: StepperQuestion) {
  const text = useWording();
  const { value, change } = useFormField(name);
  return <Stepper {...ends} label={text(label)} value={numberFrom(start)(value)} onChange={change} />;
}

/** The same as a question of a form. */
export const stepperQuestion = <const Question extends StepperQuestion>(question: Question) =>
  ({
    kind: 'own',
    name: question.name as Question['name'],
    view: <StepperRow {...question} />,
    read: numberFrom(question.start),
  }) as const;
