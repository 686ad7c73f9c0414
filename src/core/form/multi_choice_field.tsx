import { type KeyboardEvent, useRef } from 'react';
import IcRoundAddCircleOutline from '~icons/ic/round-add-circle-outline';
import IcRoundClose from '~icons/ic/round-close';
import { usePickLocalized } from '../text/language';
import { frenchText, useWording } from '../text/wording';
import { TextButton } from '../ui/buttons/text_button';
import { ChipGroup } from '../ui/fields/chip_group';
import { type TextControl, TextField } from '../ui/fields/text_field';
import { listOf, toggled } from './answer_list';
import { useFormField } from './form_field';
import type { MultiChoiceQuestion } from './form_item';
import styles from './multi_choice_field.module.css';

/** Any number of answers of a list, and others in the person's own words. */
export function MultiChoiceField(question: MultiChoiceQuestion) {
  const { name, label, options, other, locked } = question;
  const text = useWording();
  const { value, change } = useFormField(name);
  const answers = listOf(value);
  const listed = options.map((option) => ({ value: frenchText(option), label: text(option) }));
  const added = answers
    .filter((answer) => !listed.some((option) => option.value === answer))
    .map((answer) => ({ value: answer, label: answer, icon: <IcRoundClose /> }));
  return (
    <div>
      <ChipGroup
        label={text(label)}
        options={[...listed, ...added]}
        locked={locked && text(locked)}
        input={(option) => ({
          type: 'checkbox',
          checked: answers.includes(option),
          onChange: () => change(toggled(answers, option)),
        })}
      />
      {other && !locked && (
        <OwnAnswer onAdd={(answer) => !answers.includes(answer) && change([...answers, answer])} />
      )}
    </div>
  );
}

function OwnAnswer({ onAdd }: { onAdd: (answer: string) => void }) {
  const pickLocalized = usePickLocalized();
  const field = useRef<TextControl>(null);
  const specify = pickLocalized('Autre (préciser)', 'Other (specify)');
  const add = () => {
    const answer = field.current?.value.trim();
    if (!field.current || !answer) return;
    field.current.value = '';
    onAdd(answer);
  };
  const press = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    // It neither sends the form nor leads to the next field.
    event.preventDefault();
    event.stopPropagation();
    add();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the key is pressed in the field inside
    <div className={styles.own} onKeyDown={press}>
      {/* What was typed counts also when nobody presses the button. */}
      <TextField ref={field} label={specify} isLabelHidden hint={specify} onBlur={add} />
      <TextButton label={pickLocalized('Ajouter', 'Add')} icon={<IcRoundAddCircleOutline />} onPress={add} />
    </div>
  );
}
