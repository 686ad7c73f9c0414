import { useQuery } from '@tanstack/react-query';
import IcOutlineChildFriendly from '~icons/ic/outline-child-friendly';
import IcOutlineEdit from '~icons/ic/outline-edit';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { birthInfoProvider, birthSummary } from './birth_data';

const birthDataSheet = lazyForm(async () => (await import('./birth_data_sheet')).BirthDataSheet);
const editBirthData = (info: BirthInfoRow, patientId: string, name?: string) =>
  void pushView(birthDataSheet({ info, patientId, name }), 'sheet');

interface BirthDataCardProps {
  patientId: string;
  name?: string;
  /** It stays on this phone for where there is no network. */
  isKept?: boolean;
}

/** What is known of somebody's birth; a tap completes it. */
export function BirthDataCard({ patientId, name, isKept = false }: BirthDataCardProps) {
  const pickLocalized = usePickLocalized();
  const { data, isError, isFetching, refetch } = useQuery(
    alsoKept(isKept ? kindAbout('born', patientId) : null, birthInfoProvider(patientId)),
  );
  const info = data?.data;
  // Saved from an old copy, it would undo what others have written since.
  const canEdit = data?.savedAt === null;
  return (
    <ListRow
      leading={<IcOutlineChildFriendly />}
      title={pickLocalized('Naissance', 'Birth')}
      subtitle={info ? birthSummary(pickLocalized, info) : '…'}
      trailing={canEdit && <IcOutlineEdit aria-hidden="true" />}
      action={
        isError &&
        !info && (
          <TextButton label={pickLocalized('Réessayer', 'Try again')} busy={isFetching} onPress={refetch} />
        )
      }
      onPress={info && canEdit ? () => editBirthData(info, patientId, name) : undefined}
    />
  );
}
