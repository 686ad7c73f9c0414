import { useEffect, useRef } from 'react';
import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundSearch from '~icons/ic/round-search';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { Spinner } from '../pages/spinner';
import { type TextControl, TextField } from './text_field';

interface SearchFieldProps {
  /** What is searched; it stands in the field while nothing is typed. */
  label: string;
  /** For a label that is too long to stand in the field. */
  isLabelShown?: boolean;
  value: string;
  onChange: (text: string) => void;
  /** Searches at once, for whoever presses the keyboard's search key. */
  onSearch?: () => void;
  /** For a search that only begins when it is asked for. */
  hasButton?: boolean;
  /** For a page that is opened to search. */
  startsFocused?: boolean;
  /** What was typed is being looked for. */
  busy?: boolean;
}

export function SearchField({
  label,
  isLabelShown = false,
  value,
  onChange,
  onSearch,
  hasButton = false,
  startsFocused = false,
  busy = false,
}: SearchFieldProps) {
  const pickLocalized = usePickLocalized();
  const field = useRef<TextControl>(null);
  useEffect(() => {
    if (startsFocused) field.current?.focus();
  }, [startsFocused]);
  return (
    <TextField
      ref={field}
      label={label}
      isLabelHidden={!isLabelShown}
      hint={isLabelShown ? undefined : label}
      icon={<IcRoundSearch />}
      inputMode="search"
      enterKeyHint="search"
      autoComplete="off"
      value={value}
      onChange={onChange}
      onKeyDown={(event) => {
        if (event.key !== 'Enter' || event.nativeEvent.isComposing || !onSearch) return;
        // A search doesn't send the form around it.
        event.preventDefault();
        onSearch();
      }}
      trailing={
        <>
          {busy && <Spinner />}
          {value !== '' && (
            <IconButton
              label={pickLocalized('Effacer', 'Clear')}
              icon={<IcRoundClose />}
              onPress={() => onChange('')}
            />
          )}
          {hasButton && (
            <IconButton
              label={pickLocalized('Rechercher', 'Search')}
              icon={<IcRoundArrowForward />}
              onPress={() => onSearch?.()}
            />
          )}
        </>
      }
    />
  );
}
