import { useQueryClient } from '@tanstack/react-query';
import { showErrorSnack } from '../../core/navigation/snack';
import { forgetLastPeriod, lastPeriodDateProvider } from '../../core/patient/last_period';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';

/** Ends the count where only this phone keeps it. */
export function NoLongerPregnantButton() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const label = pickLocalized('Je ne suis plus enceinte', "I'm no longer pregnant");
  const end = async () => {
    const isSure = await confirmAction({
      title: label,
      text: pickLocalized(
        'La date de vos dernières règles sera effacée de ce téléphone. Si vous saignez, si vous avez mal ou de la fièvre, allez dans un centre de santé maintenant.',
        'The date of your last period will be removed from this phone. If you are bleeding, in pain or have a fever, go to a health centre now.',
      ),
      confirmLabel: pickLocalized('Effacer la date', 'Remove the date'),
    });
    if (!isSure) return;
    await forgetLastPeriod().catch(showErrorSnack);
    await holders.invalidateQueries(lastPeriodDateProvider);
  };
  return <TextButton label={label} onPress={end} />;
}
