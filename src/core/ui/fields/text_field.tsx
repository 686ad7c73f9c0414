import type {
  ChangeEvent,
  CompositionEvent,
  CSSProperties,
  FocusEventHandler,
  HTMLAttributes,
  KeyboardEventHandler,
  Ref,
} from 'react';
import type { InputFormatter } from '../../text/input_formatters';
import { FieldFrame, type FieldFrameProps, placeHint } from './field_frame';
import { ReadField } from './read_field';
import styles from './text_field.module.css';
export type TextControl = HTMLInputElement | HTMLTextAreaElement;

export interface TextFieldProps extends FieldFrameProps {
  name?: string;
  /** An example of what to type; it goes when typing begins. */
  hint?: string;
  /** With a value the field shows what its owner holds; without one it keeps the text itself, for its form. */
  value?: string;
  defaultValue?: string;
  onChange?: (text: string) => void;
  /** Changes what is typed as it is typed, for example to capitals. */
  formatter?: InputFormatter;
  /** A field of several lines that grows with its text. */
  multiline?: boolean;
  /** How many lines a field of several lines shows while it is empty. */
  rows?: number;
  type?: 'text' | 'email' | 'password' | 'tel' | 'url' | 'search' | 'date' | 'time' | 'datetime-local';
  inputMode?: HTMLAttributes<HTMLElement>['inputMode'];
  autoComplete?: string;
  autoCapitalize?: 'none' | 'sentences' | 'words' | 'characters';
  enterKeyHint?: HTMLAttributes<HTMLElement>['enterKeyHint'];
  spellCheck?: boolean;
  maxLength?: number;
  min?: string;
  max?: string;
  disabled?: boolean;
  readOnly?: boolean;
  onBlur?: FocusEventHandler<TextControl>;
  onKeyDown?: KeyboardEventHandler<TextControl>;
  ref?: Ref<TextControl>;
}

export function TextField({
  label,
  isLabelHidden,
  required,
  error,
  remedy,
  isMarked,
  note,
  icon,
  prefix,
  trailing,
  hint,
  locked,
  ...control
}: TextFieldProps) {
  if (locked) {
    const value = control.value ?? control.defaultValue ?? '';
    return <ReadField label={label} value={value} reason={locked} />;
  }
  const placed = placeHint(hint, note);
  const frame = {
    label,
    isLabelHidden,
    required,
    error,
    remedy,
    isMarked,
    note: placed.note,
    icon,
    prefix,
    trailing,
  };
  return (
    <FieldFrame {...frame}>
      {(attributes) => <Control {...attributes} {...control} hint={placed.hint} />}
    </FieldFrame>
  );
}

type ControlProps = Omit<TextFieldProps, keyof FieldFrameProps> & { className?: string };

function Control({ className, hint, onChange, formatter, multiline, rows = 3, ref, ...rest }: ControlProps) {
  const show = (field: TextControl) => {
    if (formatter) format(field, formatter);
    onChange?.(field.value);
  };
  const attributes = {
    ...rest,
    placeholder: hint,
    'data-case': formatter && rest.autoCapitalize,
    onChange(event: ChangeEvent<TextControl>) {
      // Changing the text under a keyboard that is still composing a word would double its letters. Until the
      // word ends, the styles alone show its capitals.
      const isComposing = event.nativeEvent instanceof InputEvent && event.nativeEvent.isComposing;
      if (isComposing) onChange?.(event.currentTarget.value);
      else show(event.currentTarget);
    },
    onCompositionEnd: (event: CompositionEvent<TextControl>) => show(event.currentTarget),
  };
  if (!multiline) {
    const isPicked = rest.type === 'date' || rest.type === 'time' || rest.type === 'datetime-local';
    return (
      <input
        {...attributes}
        className={isPicked ? `${className} ${styles.picked}` : className}
        ref={ref as Ref<HTMLInputElement>}
      />
    );
  }
  const { type: _type, min: _min, max: _max, ...area } = attributes;
  return (
    <textarea
      {...area}
      className={`${className} ${styles.area}`}
      rows={rows}
      style={{ '--rows': rows } as CSSProperties}
      ref={ref as Ref<HTMLTextAreaElement>}
    />
  );
}

function format(field: TextControl, formatter: InputFormatter) {
  const shown = formatter(field.value, field.selectionStart ?? field.value.length);
  if (shown.text === field.value) return;
  field.value = shown.text;
  field.setSelectionRange(shown.caret, shown.caret);
}
