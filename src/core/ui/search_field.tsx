import IcRoundClose from '~icons/ic/round-close';
import IcRoundSearch from '~icons/ic/round-search';
import { usePickLocalized } from '../text/language';
import { IconButton } from './icon_button';
import { TextField } from './text_field';

interface SearchFieldProps {
  /** What is searched; it stands in the field while nothing is typed. */
  label: string;
  value: string;
  onChange: (text: string) => void;
}

export function SearchField({ label, value, onChange }: SearchFieldProps) {
  const pickLocalized = usePickLocalized();
  return (
    <TextField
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
