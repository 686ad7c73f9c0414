import { useWording, type Wording } from '../../core/text/wording';
import { SelectField } from '../../core/ui/fields/select_field';

interface CodeFieldProps {
  label: string;
  /** What it says while nothing narrows the search. */
  all: string;
  options: readonly { code: string; name: Wording }[];
  value: string | null;
  onChange: (code: string | null) => void;
}

const everything = 'ALL';

/** Narrows a search to one code of a list, or to none. */
export function CodeField({ label, all, options, value, onChange }: CodeFieldProps) {
  const text = useWording();
  return (
    <SelectField
      label={label}
      options={[
        { value: everything, label: all },
        ...options.map(({ code, name }) => ({ value: code, label: text(name) })),
      ]}
      value={value ?? everything}
      onChange={(code) => onChange(code === everything ? null : code)}
    />
  );
}
