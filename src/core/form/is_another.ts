import type { AppError } from '../errors/app_error';
import { pickLocalized } from '../text/language';
import { wordingText } from '../text/wording';
import { confirmAction } from '../ui/dialogs/confirm_action';

/** Asks whether something is to be saved beside what an earlier try has saved. */
export const isAnother = ({ sentence }: AppError) =>
  confirmAction({
    title: pickLocalized(
      'Est-ce autre chose, à enregistrer en plus ?',
      'Is this something else, to be saved as well?',
    ),
    text: wordingText(pickLocalized, sentence),
    confirmLabel: pickLocalized('Enregistrer en plus', 'Save as well'),
    hasEvenAnswers: true,
  });
