import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { usePickLocalized } from '../text/language';
import { ListRow } from '../ui/lists/list_row';

/** Something that was written and couldn't be sent yet, and leads back there. */
export function UnsavedFormRow({ title, onPress }: { title: string; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      leading={<IcOutlineEditNote />}
      tone="orange"
      title={title}
      subtitle={pickLocalized(
        'Pas encore enregistré. Touchez pour continuer.',
        'Not saved yet. Tap to go on.',
      )}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={onPress}
    />
  );
}
