import { type ReactNode, useRef } from 'react';
import { flushSync } from 'react-dom';
import styles from './form.module.css';

interface FormProps {
  /** Gets what the named fields hold. Errors that it sets are shown, and the first field with one is focused. */
  onSubmit: (fields: FormData) => void;
  children: ReactNode;
}

/** Fields with the button that sends them; the Enter key sends them too. */
export function Form({ onSubmit, children }: FormProps) {
  const form = useRef<HTMLFormElement>(null);
  return (
    <form
      ref={form}
      className={styles.form}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        const fields = new FormData(event.currentTarget);
        flushSync(() => onSubmit(fields));
        form.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus();
      }}
    >
      {children}
    </form>
  );
}
