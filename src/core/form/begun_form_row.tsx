import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { usePickLocalized } from '../text/language';
import { ListRow, type ListRowProps } from '../ui/lists/list_row';

/** Something that was written and couldn't be sent yet, and leads back there. */
export function BegunFormRow(row: Pick<ListRowProps, 'title' | 'onPress' | 'action'>) {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      {...row}
      leading={<IcOutlineEditNote />}
      tone="orange"
      subtitle={pickLocalized(
        'Pas encore enregistré. Touchez pour continuer.',
        'Not saved yet. Tap to go on.',
      )}
      trailing={!row.action && <IcRoundChevronRight aria-hidden="true" />}
    />
  );
}
