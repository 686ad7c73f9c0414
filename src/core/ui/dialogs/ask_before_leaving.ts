import { useRef } from 'react';
import { useBackGuard, usePage } from '../../navigation/page_context';
import { goBack, leadsBack, pageStack } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { useWording, type Wording } from '../../text/wording';
import { confirmAction } from './confirm_action';

const isLost: Wording = [
  'Ce que vous avez changé ici sera perdu.',
  'What you have changed here will be lost.',
];

/** Asks before somebody goes back from what she has entered and not saved, and tells what becomes of it. */
export function useAskBeforeLeaving(
  isUnsaved: () => boolean,
  onGivenUp?: () => void,
  outcome = isLost,
): void {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  const leaving = useRef(false);

  async function ask() {
    const isSure = await confirmAction({
      title: pickLocalized('Quitter sans enregistrer ?', 'Leave without saving?'),
      text: text(outcome),
      confirmLabel: pickLocalized('Quitter', 'Leave'),
      cancelLabel: pickLocalized('Rester', 'Stay'),
      danger: outcome === isLost,
    });
    if (!isSure) return;
    onGivenUp?.();
    leaving.current = true;
    goBack();
    leaving.current = false;
  }

  useBackGuard(() => {
    // From a later step she only goes back to the one before.
    const staysHere = (pageStack.getState().steps.get(page.key) ?? 0) > 0;
    if (leaving.current || staysHere || !isUnsaved() || !leadsBack()) return false;
    void ask();
    return true;
  });
}
