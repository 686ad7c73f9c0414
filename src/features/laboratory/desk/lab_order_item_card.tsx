import { useMutation } from '@tanstack/react-query';
import IcRoundBiotech from '~icons/ic/round-biotech';
import type { OpenedLabItem } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import type { PreliminaryResult } from './opened_order';

/** How a value stands to the laboratory's own limits. */
const flags = vocabulary(
  {
    NORMAL: ['normal', 'normal', 'teal'],
    LOW: ['bas', 'low', 'red'],
    HIGH: ['élevé', 'high', 'red'],
    NOT_APPLICABLE: ['sans valeur de référence', 'no reference value', 'blue'],
  },
  ['anormal', 'abnormal', 'red'],
);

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
  const format = useFormat();
  const validating = useMutation({
    mutationFn: (resultId: string) =>
      callAppRpc('validate_lab_result', { p_result: resultId, p_org: organisationId }),
    onSuccess() {
      showMessageSnack(pickLocalized('Résultat validé et transmis.', 'Result validated and sent.'));
      onValidated();
    },
    onError: showErrorSnack,
  });
  const value =
    result && (result.value_numeric === null ? result.value_text : format.quantity(result.value_numeric));
  const shown =
    result &&
    `${[value, result.unit].filter(Boolean).join(' ')} (${flags.label(pickLocalized, result.flag)})`;
  return (
    <article aria-label={item.test_name}>
      <ListRow
        leading={<IcRoundBiotech />}
        tone={result ? flags.tone(result.flag) : 'blue'}
        title={item.test_name}
        subtitle={
          shown
            ? pickLocalized(`Préliminaire\u00a0: ${shown} — à valider`, `Preliminary: ${shown} — to validate`)
            : isValidated &&
              pickLocalized(
                'Déjà validé. Une nouvelle saisie le corrige.',
                'Already validated. A new entry corrects it.',
              )
        }
        action={
          result ? (
            <PrimaryButton
              label={pickLocalized('Valider', 'Validate')}
              busy={validating.isPending}
              disabled={disabled}
              onPress={() => validating.mutate(result.id)}
            />
          ) : (
            <OutlinedButton label={pickLocalized('Saisir', 'Enter')} disabled={disabled} onPress={onEnter} />
          )
        }
      />
    </article>
  );
}
