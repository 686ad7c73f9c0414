import { useRef } from 'react';
import { useAskBeforeLeaving } from '../ui/dialogs/ask_before_leaving';
import type { FormMap } from './form_map';

/** Asks before somebody goes back from answers that she hasn't saved. It returns what is told which ones she has. */
export function useUnsavedAnswers(form: FormMap) {
  const saved = useRef(form.values());
  useAskBeforeLeaving(() => form.values() !== saved.current);
  return (values = form.values()) => {
    saved.current = values;
  };
}
