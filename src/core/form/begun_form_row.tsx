import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { usePickLocalized } from '../text/language';
import { useWording, type Wording } from '../text/wording';
import { ListRow, type ListRowProps } from '../ui/lists/list_row';

export const notSaved: Wording = ['Pas encore enregistré.', 'Not saved yet.'];

interface BegunFormRowProps extends Pick<ListRowProps, 'title' | 'onPress' | 'action'> {
  /** Whether it has arrived, as far as anybody knows. */
  state?: Wording;
}

/** Something that was written and couldn't be sent yet, and leads back there. */
export function BegunFormRow({ state = notSaved, ...row }: BegunFormRowProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const goOn = pickLocalized('Touchez pour continuer.', 'Tap to go on.');
  return (
    <ListRow
      {...row}
      leading={<IcOutlineEditNote />}
      tone="orange"
      subtitle={`${text(state)} ${goOn}`}
      trailing={!row.action && <IcRoundChevronRight aria-hidden="true" />}
    />
  );
}
