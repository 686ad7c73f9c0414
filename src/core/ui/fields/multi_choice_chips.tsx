import { ChipGroup, type ChipOption } from './chip_group';

interface MultiChoiceChipsProps<Value extends string> {
  /** What is being chosen. */
  label: string;
  isLabelHidden?: boolean;
  options: readonly ChipOption<Value>[];
  values: readonly Value[];
  onChange: (values: Value[]) => void;
  disabled?: boolean;
  error?: string | null;
}

/** Any number of several; they are handed back in the order of the options. */
export const MultiChoiceChips = <Value extends string>({
  values,
  onChange,
  ...group
}: MultiChoiceChipsProps<Value>) => (
  <ChipGroup
    {...group}
    input={(option) => ({
      type: 'checkbox',
      checked: values.includes(option),
      onChange: () =>
        onChange(
          group.options
            .map(({ value }) => value)
            .filter((value) => values.includes(value) !== (value === option)),
        ),
    })}
  />
);
