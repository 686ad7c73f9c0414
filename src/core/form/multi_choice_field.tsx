import { type KeyboardEvent, useEffect, useEffectEvent, useRef } from 'react';
import IcRoundAddCircleOutline from '~icons/ic/round-add-circle-outline';
import IcRoundClose from '~icons/ic/round-close';
import { usePickLocalized } from '../text/language';
import { frenchText, useWording } from '../text/wording';
import { TextButton } from '../ui/buttons/text_button';
import { WhatAbout } from '../ui/buttons/what_about';
import { ChipGroup } from '../ui/fields/chip_group';
import { type TextControl, TextField } from '../ui/fields/text_field';
import { listOf, toggled } from './answer_list';
import { useFormField } from './form_field';
import type { MultiChoiceQuestion } from './form_item';
import styles from './multi_choice_field.module.css';
import { textOf } from './text_answer';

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
        <OwnAnswer
          name={name}
          about={text(label)}
          onAdd={(answer) => !answers.includes(answer) && change([...answers, answer])}
        />
      )}
    </div>
  );
}

interface OwnAnswerProps {
  name: string;
  /** What the list asks. */
  about: string;
  onAdd: (answer: string) => void;
}

function OwnAnswer({ name, about, onAdd }: OwnAnswerProps) {
  const pickLocalized = usePickLocalized();
  const field = useRef<TextControl>(null);
  const specify = pickLocalized('Autre (préciser)', 'Other (specify)');
  const begun = useFormField(`${name} begun`);
  const add = (answer = field.current?.value.trim()) => {
    if (!field.current || !answer) return;
    field.current.value = '';
    begun.change(undefined);
    onAdd(answer);
  };
  const addBegun = useEffectEvent(() => add(textOf(begun.value)));
  // The page may have been lost while it was typed.
  useEffect(() => addBegun(), []);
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
      <TextField
        ref={field}
        label={specify}
        isLabelHidden
        hint={specify}
        onChange={(typed) => begun.change(typed.trim() || undefined)}
        onBlur={() => add()}
      />
      <WhatAbout value={about}>
        <TextButton
          label={pickLocalized('Ajouter', 'Add')}
          icon={<IcRoundAddCircleOutline />}
          onPress={() => add()}
        />
      </WhatAbout>
    </div>
  );
}
