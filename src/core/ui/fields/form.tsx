import { type FocusEvent, type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { flushSync } from 'react-dom';
import styles from './form.module.css';

interface FormProps {
  /** For a button that stands outside, such as at the bottom of the page. */
  id?: string;
  /** Gets what the named fields hold. Errors that it sets are shown, and the first field with one is focused. */
  onSubmit: (fields: FormData) => void;
  /** For long forms: the Enter key leads to the next field, and only from the last one it sends. */
  leadsOn?: boolean;
  /** What was entered is on its way: nothing can be changed that would then not have been sent. */
  busy?: boolean;
  children: ReactNode;
}

/** Fields with the button that sends them; the Enter key sends them too. */
export function Form({ id, onSubmit, leadsOn = false, busy = false, children }: FormProps) {
  const form = useRef<HTMLFormElement>(null);
  const focused = useRef<Element | null>(null);
  useEffect(() => {
    if (busy) return;
    // A field can't keep the focus meanwhile, and gets it back unless something else has taken it.
    const field = form.current?.contains(focused.current) ? (focused.current as HTMLElement) : null;
    if (document.activeElement === document.body) field?.focus();
    // What was found wrong while it was on its way couldn't take the focus then.
    if (focused.current) leadToProblem(form.current);
    focused.current = null;
  }, [busy]);
  return (
    <form
      ref={form}
      id={id}
      className={styles.form}
      noValidate
      inert={busy}
      onFocus={leadsOn ? nameEnterKey : undefined}
      onKeyDown={leadsOn ? leadOn : undefined}
      onSubmit={(event) => {
        event.preventDefault();
        focused.current = document.activeElement;
        const fields = new FormData(event.currentTarget);
        flushSync(() => onSubmit(fields));
        leadToProblem(form.current);
      }}
    >
      {children}
    </form>
  );
}

/** Fields say it to everybody; what only opens a choice, such as that of a photo, can't. */
const invalid = '[aria-invalid="true"], :is(button, [tabindex])[data-invalid="true"]';
/** Focuses the first field that is marked as wrong or missing. */
export function leadToProblem(fields: ParentNode | null): void {
  const field = fields?.querySelector<HTMLElement>(invalid);
  const closedGroup = field?.closest('details');
  if (closedGroup) closedGroup.open = true;
  field?.focus({ preventScroll: true });
  // Its label and what is wrong with it stand around it.
  field?.scrollIntoView({ block: 'center' });
}

const typedInto = 'input:not([type="hidden"], [type="checkbox"], [type="radio"]):enabled';

/** The field after the one that has the focus; null from the last one, and from anything that Enter presses. */
function fieldAfter({ target, currentTarget }: FocusEvent<HTMLFormElement> | KeyboardEvent<HTMLFormElement>) {
  if (!(target instanceof HTMLInputElement) || !target.matches(typedInto)) return null;
  const fields = [...currentTarget.querySelectorAll<HTMLElement>(`${typedInto}, select:enabled, textarea`)];
  return fields[fields.indexOf(target) + 1] ?? null;
}

/** Writes on the phone's keyboard what its Enter key does. */
function nameEnterKey(event: FocusEvent<HTMLFormElement>) {
  const { target } = event;
  if (target instanceof HTMLInputElement) target.enterKeyHint = fieldAfter(event) ? 'next' : 'done';
}

function leadOn(event: KeyboardEvent<HTMLFormElement>) {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
  const next = fieldAfter(event);
  if (!next) return;
  event.preventDefault();
  next.focus();
}
