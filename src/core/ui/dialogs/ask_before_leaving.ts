import { useRef } from 'react';
import { useBackGuard } from '../../navigation/page_context';
import { goBack, leadsBack } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { confirmAction } from './confirm_action';

/** Asks before somebody goes back from what she has entered and not saved. */
export function useAskBeforeLeaving(isUnsaved: () => boolean, onGivenUp?: () => void): void {
  const pickLocalized = usePickLocalized();
  const leaving = useRef(false);

  async function ask() {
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
    onGivenUp?.();
    leaving.current = true;
    goBack();
    leaving.current = false;
  }

  useBackGuard(() => {
    if (leaving.current || !isUnsaved() || !leadsBack()) return false;
    void ask();
    return true;
  });
}
