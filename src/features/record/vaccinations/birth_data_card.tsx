import { useQuery } from '@tanstack/react-query';
import IcOutlineChildFriendly from '~icons/ic/outline-child-friendly';
import IcOutlineEdit from '~icons/ic/outline-edit';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { birthInfoProvider, birthSummary } from './birth_data';
import { editBirthData } from './birth_data_sheet';

/** What is known of somebody's birth; a tap completes it. */
export function BirthDataCard({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const { data: info, isError, isFetching, refetch } = useQuery(birthInfoProvider(patientId));
  return (
    <ListRow
      leading={<IcOutlineChildFriendly />}
      title={pickLocalized('Naissance', 'Birth')}
      subtitle={info ? birthSummary(pickLocalized, info) : '…'}
      trailing={info && <IcOutlineEdit aria-hidden="true" />}
      action={
        isError &&
        !info && (
          <TextButton label={pickLocalized('Réessayer', 'Try again')} busy={isFetching} onPress={refetch} />
        )
      }
      onPress={info && (() => editBirthData(info, patientId))}
    />
  );
}
