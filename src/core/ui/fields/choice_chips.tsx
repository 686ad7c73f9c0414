import { useId } from 'react';
import { ChipGroup, type ChipOption } from './chip_group';

interface ChoiceChipsProps<Value extends string> {
  /** What is being chosen. */
  label: string;
  isLabelHidden?: boolean;
  options: readonly ChipOption<Value>[];
  value: Value | null;
  onChange: (value: Value) => void;
  disabled?: boolean;
  error?: string | null;
  inOneLine?: boolean;
  isScale?: boolean;
  /** The chosen one was pressed again, which takes a filter back. */
  onAgain?: () => void;
}

/** One of several: a filter, a period, a kind. */
export function ChoiceChips<Value extends string>({
  value,
  onChange,
  onAgain,
  ...group
}: ChoiceChipsProps<Value>) {
  const name = useId();
  return (
    <ChipGroup
      {...group}
      input={(option) => ({
        type: 'radio',
        name,
        checked: option === value,
        onChange: () => onChange(option),
        onClick: option === value ? onAgain : undefined,
      })}
    />
  );
}
