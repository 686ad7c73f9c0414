import { useMutation } from '@tanstack/react-query';
import IcRoundPendingActions from '~icons/ic/round-pending-actions';
import IcRoundVerified from '~icons/ic/round-verified';
import type { FacilityExportRow } from '../../../../contract/facility/exports';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { validationText } from './export_document';
import { ExportPage } from './export_page';
import { useExport } from './use_export';

/** One version of a document, with what comes next: it is read and validated, then handed out. */
export function ExportCard({ facilityId, row }: { facilityId: string; row: FacilityExportRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const page = usePage();
  const { period_from, period_to, validated_at } = row;
  const { title, origin, read, explain, giveOut, validate } = useExport(facilityId, row);
  const reading = useMutation({
    async mutationFn() {
      const made = await read();
      if (isPageOnTop(page)) void pushView(<ExportPage facilityId={facilityId} row={row} made={made} />);
    },
    onError: explain,
  });
  const isPending = validated_at == null;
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
      <div className={buttons.pair}>
        <OutlinedButton
          label={pickLocalized('Lire', 'Read')}
          busy={reading.isPending}
          onPress={() => reading.mutate()}
        />
        {isPending ? (
          <TonalButton label={pickLocalized('Valider', 'Validate')} onPress={() => void validate()} />
        ) : (
          <TonalButton {...giveOut} />
        )}
      </div>
    </ItemCard>
  );
}
