import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { OpenedLabItem } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { isSureRefusal, refusalSentences } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { rereadAlerts } from '../../workspace/tasks/clinical_alerts';
import { EnteredValue, ValueMeaning } from './entered_value';
import type { EnteredResult } from './opened_order';

const explainValidation = refusalSentences({
  FORBIDDEN: [
    'Seul un responsable du laboratoire peut valider un résultat\u00a0: appelez-le.',
    'Only somebody in charge of the laboratory can validate a result: call them.',
  ],
  ALREADY_DECIDED: [
    'Un collègue a corrigé ce résultat entre-temps : lisez-le avant de valider.',
    'A colleague has corrected this result in the meantime: read it before you validate.',
  ],
});

interface LabOrderItemCardProps {
  item: OpenedLabItem;
  organisationId: string;
  /** What was entered last. */
  result: EnteredResult | undefined;
  /** One was validated, which patient and doctor read until another one is. */
  isValidated: boolean;
  /** Another request is being opened, to which a tap could be meant. */
  disabled: boolean;
  onEnter: () => void;
  /** What is on the screen no longer holds. */
  openAgain: () => void;
}

/** One ordered test: its value is entered first, and validated by whoever answers for the laboratory. */
export function LabOrderItemCard({
  item,
  organisationId,
  result,
  isValidated,
  disabled,
  onEnter,
  openAgain,
}: LabOrderItemCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { isPending, mutate: validateLabResult } = useMutation({
    mutationFn: (resultId: string) =>
      callAppRpc('validate_lab_result', { p_result: resultId, p_org: organisationId }),
    onSuccess() {
      rereadAlerts(holders);
      showMessageSnack(pickLocalized('Résultat validé et transmis.', 'Result validated and sent.'));
      openAgain();
    },
    onError(failure) {
      showMessageSnack(text(explainValidation(failure)));
      if (isSureRefusal(failure)) openAgain();
    },
  });
  if (result?.status !== 'PRELIMINARY') {
    return (
      <ItemCard
        title={item.test_name}
        subtitle={
          result && (
            <>
              {pickLocalized('Déjà validé\u00a0: ', 'Already validated: ')}
              <EnteredValue result={result} />
              {pickLocalized(' Une nouvelle saisie le corrige.', ' A new entry corrects it.')}
              <ValueMeaning result={result} />
            </>
          )
        }
        action={
          <OutlinedButton label={pickLocalized('Saisir', 'Enter')} disabled={disabled} onPress={onEnter} />
        }
      />
    );
  }
  return (
    <ItemCard
      title={item.test_name}
      subtitle={
        <>
          {pickLocalized('Préliminaire\u00a0: ', 'Preliminary: ')}
          <EnteredValue result={result} />
          {pickLocalized(' — à valider', ' — to validate')}
          <ValueMeaning result={result} />
        </>
      }
      action={
        <PrimaryButton
          label={pickLocalized('Valider', 'Validate')}
          busy={isPending}
          disabled={disabled}
          onPress={() => validateLabResult(result.id)}
        />
      }
    >
      {result.is_critical && (
        <ErrorBanner
          message={pickLocalized(
            'Valeur critique\u00a0: faites-la valider maintenant. Aucun médecin ne la voit avant.',
            'Critical value: have it validated now. No doctor sees it before.',
          )}
        />
      )}
      {isValidated && (
        <ErrorBanner
          message={pickLocalized(
            "Le patient et son médecin lisent encore l'ancien résultat\u00a0: faites valider la correction maintenant.",
            'The patient and their doctor still read the old result: have the correction validated now.',
          )}
        />
      )}
      <TextButton
        label={pickLocalized('Corriger la saisie', 'Correct the entry')}
        disabled={disabled || isPending}
        onPress={onEnter}
      />
    </ItemCard>
  );
}
