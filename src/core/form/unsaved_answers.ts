import { useRef } from 'react';
import { useBackGuard } from '../navigation/page_context';
import { goBack, leadsBack } from '../navigation/page_stack';
import { usePickLocalized } from '../text/language';
import { confirmAction } from '../ui/dialogs/confirm_action';
import type { FormMap } from './form_map';

/** Asks before somebody goes back from answers that she hasn't saved. It returns what is told which ones she has. */
export function useUnsavedAnswers(form: FormMap) {
  const pickLocalized = usePickLocalized();
  const saved = useRef(form.values());
  const markSaved = (values = form.values()) => {
    saved.current = values;
  };

  async function leave() {
    const isSure = await confirmAction({
      title: pickLocalized('Quitter sans enregistrer ?', 'Leave without saving?'),
      text: pickLocalized(
        'Ce que vous avez changé ici sera perdu.',
        'What you have changed here will be lost.',
      ),
      confirmLabel: pickLocalized('Quitter', 'Leave'),
      cancelLabel: pickLocalized('Rester', 'Stay'),
      danger: true,
    });
    if (!isSure) return;
    markSaved();
    goBack();
  }

  useBackGuard(() => {
    if (form.values() === saved.current || !leadsBack()) return false;
    void leave();
    return true;
  });
  return markSaved;
}
