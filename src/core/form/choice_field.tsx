import { useState } from 'react';
import { usePickLocalized } from '../text/language';
import { frenchText, useWording } from '../text/wording';
import { ReadField } from '../ui/fields/read_field';
import { SelectField } from '../ui/fields/select_field';
import { TextField } from '../ui/fields/text_field';
import styles from './choice_field.module.css';
import { useFormField } from './form_field';
import type { ChoiceQuestion } from './form_item';
import { textOf } from './text_answer';

const ownWords = '__other__';

/** One answer of a list, or one in the person's own words. */
export function ChoiceField({ name, label, options, other, required, locked }: ChoiceQuestion) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const answer = textOf(value).trim();
  const [words, setWords] = useState(() => {
    const isListed = options.some((option) => frenchText(option) === answer);
    return other && !isListed ? answer : '';
  });
  // Her own words may begin like an answer of the list, so that the text alone doesn't tell.
  const [isOther, setOther] = useState(words !== '');
  if (locked) {
    const chosen = options.find((option) => frenchText(option) === answer);
    return <ReadField label={text(label)} value={chosen ? text(chosen) : answer} reason={text(locked)} />;
  }
  const specify = pickLocalized('Autre (préciser)', 'Other (specify)');
  return (
    <div className={styles.field}>
      <SelectField
        label={text(label)}
        required={required}
        error={isOther ? null : error}
        options={[
          ...options.map((option) => ({ value: frenchText(option), label: text(option) })),
          ...(other ? [{ value: ownWords, label: specify }] : []),
        ]}
        value={isOther ? ownWords : answer || null}
        onChange={(chosen) => {
          setOther(chosen === ownWords);
          change(chosen === ownWords ? words : chosen);
        }}
      />
      {isOther && (
        <TextField
          label={specify}
          isLabelHidden
          hint={specify}
          required={required}
          error={error}
          defaultValue={words}
          onChange={(typed) => {
            setWords(typed.trim());
            change(typed.trim());
          }}
        />
      )}
    </div>
  );
}
