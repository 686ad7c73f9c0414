import { pickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';

/** Nobody ends a call by going somewhere else without having been asked. */
export const askToHangUp = async (leave: () => void): Promise<void> => {
  const isSure = await confirmAction({
    title: pickLocalized("Quitter l'appel ?", 'Leave the call?'),
    confirmLabel: pickLocalized('Raccrocher', 'Hang up'),
    cancelLabel: pickLocalized('Rester', 'Stay'),
    danger: true,
  });
  if (isSure) leave();
};
