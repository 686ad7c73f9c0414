import { useEffect, useRef } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundSearch from '~icons/ic/round-search';
import { usePickLocalized } from '../text/language';
import { IconButton } from './icon_button';
import { type TextControl, TextField } from './text_field';

interface SearchFieldProps {
  /** What is searched; it stands in the field while nothing is typed. */
  label: string;
  value: string;
  onChange: (text: string) => void;
  /** For a page that is opened to search. */
  startsFocused?: boolean;
}

export function SearchField({ label, value, onChange, startsFocused = false }: SearchFieldProps) {
  const pickLocalized = usePickLocalized();
  const field = useRef<TextControl>(null);
  useEffect(() => {
    if (startsFocused) field.current?.focus();
  }, [startsFocused]);
  return (
    <TextField
      ref={field}
      label={label}
      isLabelHidden
      hint={label}
      icon={<IcRoundSearch />}
      inputMode="search"
      enterKeyHint="search"
      autoComplete="off"
      value={value}
      onChange={onChange}
      trailing={
        value !== '' && (
          <IconButton
            label={pickLocalized('Effacer', 'Clear')}
            icon={<IcRoundClose />}
            onPress={() => onChange('')}
          />
        )
      }
    />
  );
}
