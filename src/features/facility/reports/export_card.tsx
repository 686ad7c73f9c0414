import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundPendingActions from '~icons/ic/round-pending-actions';
import IcRoundVerified from '~icons/ic/round-verified';
import type { FacilityExportRow } from '../../../../contract/facility/exports';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { madeExportProvider, noticeExports } from '../../activity_reports/facility_exports';
import { validationText } from './export_document';
import { exportKinds } from './export_kinds';
import { copyExport, shareExport } from './give_out_export';

/** Whoever sees the line manages the facility: all that the backend can refuse her is what she has made herself. */
const explainValidation = refusalSentences({
  FORBIDDEN: [
    'Un autre responsable doit valider ce document.',
    'Another manager has to validate this document.',
  ],
  ALREADY_DECIDED: [
    'Un autre responsable a déjà validé ce document.',
    'Another manager has already validated this document.',
  ],
});

/** One version of a document, with what can still be done with it. */
export function ExportCard({ facilityId, row }: { facilityId: string; row: FacilityExportRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { id, kind, version, period_from, period_to, validated_at } = row;
  const made = useQuery(madeExportProvider(id)).data;
  const isPending = validated_at === null;
  const givingOut = useMutation({
    mutationFn: async (mode: FacilityExportRow['format']) => {
      if (!made) return;
      if (mode === 'CSV') await copyExport(Promise.resolve(made));
      else await shareExport(made, isPending ? null : row);
    },
    onError: showErrorSnack,
  });
  const title = `${exportKinds.label(pickLocalized, kind)} • v${version} • ${row.format}`;
  const origin = `${format.dateTime(row.generated_at)} • ${row.generated_by_name ?? ''}`;
  const validate = () =>
    promptText({
      keptAs: `validate_export ${id}`,
      title: pickLocalized("Valider l'export", 'Validate export'),
      about: `${title}\n${origin}`,
      label: pickLocalized('Note (facultative)', 'Note (optional)'),
      explain: explainValidation,
      send: async (p_note) => {
        await callAppRpc('validate_facility_export', { p_export: id, p_note });
        noticeExports(holders, facilityId);
        showMessageSnack(`${title} • ${pickLocalized('Validé.', 'Validated.')}`);
      },
    });
  return (
    <ItemCard
      leading={isPending ? <IcRoundPendingActions /> : <IcRoundVerified />}
      tone={isPending ? 'orange' : 'teal'}
      title={title}
      subtitle={[
        origin,
        ...(period_from ? [`${period_from} → ${period_to}`] : []),
        isPending
          ? pickLocalized('à valider avant transmission', 'to validate before sending')
          : validationText(pickLocalized, format, row),
      ].join('\n')}
    >
      {(made || isPending) && (
        <div className={buttons.pair}>
          {made && (
            <OutlinedButton
              label={
                row.format === 'CSV' ? pickLocalized('Copier', 'Copy') : pickLocalized('Partager', 'Share')
              }
              busy={givingOut.isPending}
              onPress={() => givingOut.mutate(row.format)}
            />
          )}
          {isPending && (
            <TonalButton label={pickLocalized('Valider', 'Validate')} onPress={() => void validate()} />
          )}
        </div>
      )}
    </ItemCard>
  );
}
