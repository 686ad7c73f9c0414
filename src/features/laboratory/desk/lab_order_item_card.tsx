import { useMutation } from '@tanstack/react-query';
import type { OpenedLabItem } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { isSureRefusal, refusalSentences } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { resultFlags } from '../result_flags';
import styles from './lab_order_item_card.module.css';
import type { EnteredResult } from './opened_order';

const explainValidation = refusalSentences({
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
  disabled,
  onEnter,
  openAgain,
}: LabOrderItemCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { isPending, mutate: validateLabResult } = useMutation({
    mutationFn: (resultId: string) =>
      callAppRpc('validate_lab_result', { p_result: resultId, p_org: organisationId }),
    onSuccess() {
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
          result &&
          pickLocalized(
            'Déjà validé. Une nouvelle saisie le corrige.',
            'Already validated. A new entry corrects it.',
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
          <PreliminaryValue result={result} />
          {pickLocalized(' — à valider', ' — to validate')}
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
      <TextButton
        label={pickLocalized('Corriger la saisie', 'Correct the entry')}
        disabled={disabled || isPending}
        onPress={onEnter}
      />
    </ItemCard>
  );
}

/** What patients will read once somebody presses the button beside it. */
function PreliminaryValue({ result }: { result: EnteredResult }) {
  const { value_numeric: number, value_text, unit, flag, is_critical: isCritical } = result;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [value, remark] = number === null ? [value_text] : [format.quantity(number), value_text];
  const judged = [
    resultFlags.label(pickLocalized, flag),
    isCritical && pickLocalized('valeur critique', 'critical value'),
  ];
  return (
    <strong className={styles.value} style={toneStyle(isCritical ? 'red' : resultFlags.tone(flag))}>
      {[value, unit].filter(Boolean).join(' ')} ({judged.filter(Boolean).join(', ')})
      {remark && ` · ${remark}`}
    </strong>
  );
}
