import { useWording } from '../text/wording';
import { ChipGroup } from '../ui/fields/chip_group';
import { ChoiceChips } from '../ui/fields/choice_chips';
import { RadioRows } from '../ui/fields/radio_rows';
import { SegmentedChoice } from '../ui/fields/segmented_choice';
import { SelectField } from '../ui/fields/select_field';
import { listOf, toggled } from './answer_list';
import { useFormField } from './form_field';
import type { ChipsQuestion, CodeOptions, SelectQuestion } from './form_item';
import { textOf } from './text_answer';

function useOptions(options: CodeOptions, icons?: SelectQuestion['icons']) {
  const text = useWording();
  return Object.entries(options).map(([value, label]) => ({
    value,
    label: text(label),
    icon: icons?.[value],
  }));
}

/** One code of a table. */
export function CodeField(question: SelectQuestion) {
  const {
    name,
    label,
    look,
    isLabelHidden,
    hint,
    icon,
    options,
    icons,
    assumed,
    clears = [],
    required,
    locked,
  } = question;
  const text = useWording();
  const { value, error, changeAll } = useFormField(name);
  const field = {
    label: text(label),
    options: useOptions(options, icons),
    value: textOf(value) || (assumed ?? null),
    onChange: (code: string) =>
      changeAll({ ...Object.fromEntries(clears.map((other) => [other, undefined])), [name]: code }),
  };
  if (look === 'segments') return <SegmentedChoice {...field} />;
  if (look === 'rows') return <RadioRows {...field} />;
  if (look === 'chips') return <ChoiceChips {...field} isLabelHidden={isLabelHidden} error={error} />;
  return (
    <SelectField
      {...field}
      isLabelHidden={isLabelHidden}
      hint={hint && text(hint)}
      icon={icon}
      required={required}
      locked={locked && text(locked)}
      error={error}
    />
  );
}

/** Any number of codes of a table. */
export function CodesField(question: ChipsQuestion) {
  const { name, label, isLabelHidden, options, assumed = [], locked } = question;
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const shown = Array.isArray(value) ? listOf(value) : assumed;
  return (
    <ChipGroup
      label={text(label)}
      isLabelHidden={isLabelHidden}
      options={useOptions(options)}
      locked={locked && text(locked)}
      error={error}
      input={(code) => ({
        type: 'checkbox',
        checked: shown.includes(code),
        onChange: () => change(toggled(listOf(value), code)),
      })}
    />
  );
}
