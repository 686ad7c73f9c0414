import { useWording } from '../text/wording';
import { CheckRow } from '../ui/fields/check_row';
import { ChipGroup } from '../ui/fields/chip_group';
import { ChoiceChips } from '../ui/fields/choice_chips';
import { RadioRows } from '../ui/fields/radio_rows';
import { SegmentedChoice } from '../ui/fields/segmented_choice';
import { SelectField } from '../ui/fields/select_field';
import { SectionTitle } from '../ui/lists/section_title';
import { listOf, toggled } from './answer_list';
import { useFormField } from './form_field';
import type { ChipsQuestion, SelectQuestion } from './form_item';
import { textOf } from './text_answer';

function useOptions({
  options,
  icons,
  descriptions,
}: Pick<SelectQuestion, 'options' | 'icons' | 'descriptions'>) {
  const text = useWording();
  return Object.entries(options).map(([value, label]) => ({
    value,
    label: text(label),
    icon: icons?.[value],
    description: descriptions?.[value] && text(descriptions[value]),
  }));
}

/** One code of a table. */
export function CodeField(question: SelectQuestion) {
  const { name, label, isLabelHidden, hint, icon, assumed, clears = [], required, locked } = question;
  // What can't be changed is only read.
  const look = locked ? undefined : question.look;
  const text = useWording();
  const { value, error, changeAll } = useFormField(name);
  const field = {
    label: text(label),
    required,
    error,
    options: useOptions(question),
    value: textOf(value) || (assumed ?? null),
    onChange: (code: string) =>
      changeAll({ ...Object.fromEntries(clears.map((other) => [other, undefined])), [name]: code }),
  };
  if (look === 'segments') return <SegmentedChoice {...field} />;
  if (look === 'rows') return <RadioRows {...field} />;
  if (look === 'chips' || look === 'scale')
    return <ChoiceChips {...field} isLabelHidden={isLabelHidden} isScale={look === 'scale'} />;
  return (
    <SelectField
      {...field}
      isLabelHidden={isLabelHidden}
      hint={hint && text(hint)}
      icon={icon}
      locked={locked && text(locked)}
    />
  );
}

/** Any number of codes of a table. */
export function CodesField(question: ChipsQuestion) {
  const { name, label, look, isLabelHidden, assumed = [], locked } = question;
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const shown = Array.isArray(value) ? listOf(value) : assumed;
  const options = useOptions(question);
  const toggle = (code: string) => change(toggled([...shown], code));
  if (look === 'rows') {
    return (
      <>
        <SectionTitle title={text(label)} />
        {options.map((option) => (
          <CheckRow
            key={option.value}
            label={option.label}
            checked={shown.includes(option.value)}
            onChange={() => toggle(option.value)}
          />
        ))}
      </>
    );
  }
  return (
    <ChipGroup
      label={text(label)}
      isLabelHidden={isLabelHidden}
      options={options}
      locked={locked && text(locked)}
      error={error}
      input={(code) => ({
        type: 'checkbox',
        checked: shown.includes(code),
        onChange: () => toggle(code),
      })}
    />
  );
}
