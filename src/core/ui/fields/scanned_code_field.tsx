import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { awaitNextScan, useScansInto } from './scanner_typing';
import { type TextControl, TextField } from './text_field';

interface ScannedCodeFieldProps {
  label: string;
  note?: string;
  value: string;
  onChange: (code: string) => void;
  /** Whoever types ends with the Enter key, and a scanner as it is set. */
  onEnter: (code: string) => void;
  /** The code that was looked for last, once that has ended: the next one replaces it. */
  settled: { token: string } | null;
  /** For a page that begins with a code. */
  startsFocused?: boolean;
  trailing: ReactNode;
}

/** Takes the code of whatever lies on a counter or a bench: typed, or scanned wherever the focus is. */
export function ScannedCodeField({
  onEnter,
  settled,
  startsFocused = false,
  ...control
}: ScannedCodeFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  useScansInto(field, onEnter);
  useLayoutEffect(() => {
    if (startsFocused && field.current) awaitNextScan(field.current);
  }, [startsFocused]);
  useEffect(() => {
    // Whoever has begun with the next code goes on with it.
    const isOldCode = settled != null && field.current?.value.trim() === settled.token;
    if (isOldCode && field.current) awaitNextScan(field.current);
  }, [settled]);
  return (
    <TextField
      {...control}
      ref={(shown: TextControl | null) => {
        field.current = shown as HTMLInputElement | null;
      }}
      autoComplete="off"
      autoCapitalize="characters"
      spellCheck={false}
      enterKeyHint="go"
      onKeyDown={(event) => {
        if (event.key === 'Enter' && !event.nativeEvent.isComposing) onEnter(event.currentTarget.value);
      }}
    />
  );
}
