import { type UseQueryResult, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineSubtitles from '~icons/ic/outline-subtitles';
import type { ItemShareRow, MinorRightsRow } from '../../../../contract/teleconsultation/shares';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { showBackendErrorSnack } from '../../../core/ui/dialogs/backend_error_snack';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { itemSharesProvider } from './item_shares';

interface MySharesProps {
  patientId: string;
  /** As long as they aren't known, nobody can tell whether there is anything to share. */
  rights: UseQueryResult<MinorRightsRow | null>;
}

/** Whom the patient's side lets read what, with the way to end it. */
export function MyShares({ patientId, rights }: MySharesProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <SectionTitle title={pickLocalized('Mes partages', 'My shares')} />
      <AsyncContent of={rights}>{() => <Shares patientId={patientId} />}</AsyncContent>
    </>
  );
}

function Shares({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const shares = useQuery(itemSharesProvider(patientId));
  return (
    <AsyncContent
      of={shares}
      isEmpty={(rows) => rows.length === 0}
      empty={pickLocalized('Aucun partage.', 'No shares.')}
    >
      {(rows) => (
        <Card>
          {rows.map((share) => (
            <ShareRow key={share.id} patientId={patientId} share={share} />
          ))}
        </Card>
      )}
    </AsyncContent>
  );
}

function ShareRow({ patientId, share }: { patientId: string; share: ItemShareRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { id, item_type, grantee, active, expires_at } = share;
  const withdrawing = useMutation({
    mutationFn: () => ConsultationRecordsRepository.revokeItemShare(id),
    onError: showBackendErrorSnack,
    // The withdrawal may stand although its answer was lost.
    onSettled: () => holders.invalidateQueries(itemSharesProvider(patientId)),
  });
  return (
    <ListRow
      leading={item_type === 'TRANSCRIPT' ? <IcOutlineSubtitles /> : <IcOutlineDescription />}
      title={grantee}
      subtitle={
        active
          ? `${pickLocalized("Jusqu'au", 'Until')} ${format.date(expires_at)}`
          : pickLocalized('Terminé', 'Ended')
      }
      action={
        active && (
          <TextButton
            label={pickLocalized("Retirer l'accès", 'Withdraw access')}
            busy={withdrawing.isPending}
            onPress={() => withdrawing.mutate()}
          />
        )
      }
    />
  );
}
