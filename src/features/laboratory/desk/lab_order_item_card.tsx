import { useMutation } from '@tanstack/react-query';
import type { OpenedLabItem } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { resultFlags } from '../result_flags';
import styles from './lab_order_item_card.module.css';
import type { PreliminaryResult } from './opened_order';

interface LabOrderItemCardProps {
  item: OpenedLabItem;
  organisationId: string;
  result: PreliminaryResult | undefined;
  /** The patient has a result already. */
  isValidated: boolean;
  /** Another request is being opened, to which a tap could be meant. */
  disabled: boolean;
  onEnter: () => void;
  /** What is on the screen no longer holds. */
  onValidated: () => void;
}

/** One ordered test: its value is entered first, and validated by whoever answers for the laboratory. */
export function LabOrderItemCard({
  item,
  organisationId,
  result,
  isValidated,
  disabled,
  onEnter,
  onValidated,
}: LabOrderItemCardProps) {
  const pickLocalized = usePickLocalized();
  const { isPending, mutate: validateLabResult } = useMutation({
    mutationFn: (resultId: string) =>
      callAppRpc('validate_lab_result', { p_result: resultId, p_org: organisationId }),
    onSuccess() {
      showMessageSnack(pickLocalized('Résultat validé et transmis.', 'Result validated and sent.'));
      onValidated();
    },
    onError: showErrorSnack,
  });
  return (
    <ItemCard
      title={item.test_name}
      subtitle={
        result ? (
          <>
            {pickLocalized('Préliminaire\u00a0: ', 'Preliminary: ')}
            <PreliminaryValue result={result} />
            {pickLocalized(' — à valider', ' — to validate')}
          </>
        ) : (
          isValidated &&
          pickLocalized(
            'Déjà validé. Une nouvelle saisie le corrige.',
            'Already validated. A new entry corrects it.',
          )
        )
      }
      action={
        result ? (
          <PrimaryButton
            label={pickLocalized('Valider', 'Validate')}
            busy={isPending}
            disabled={disabled}
            onPress={() => validateLabResult(result.id)}
          />
        ) : (
          <OutlinedButton label={pickLocalized('Saisir', 'Enter')} disabled={disabled} onPress={onEnter} />
        )
      }
    />
  );
}

/** What patients will read once somebody presses the button beside it. */
function PreliminaryValue({ result }: { result: PreliminaryResult }) {
  const { value_numeric: number, value_text, unit, flag } = result;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const value = number === null ? value_text : format.quantity(number);
  return (
    <strong className={styles.value} style={toneStyle(resultFlags.tone(flag))}>
      {[value, unit].filter(Boolean).join(' ')} ({resultFlags.label(pickLocalized, flag)})
    </strong>
  );
}
