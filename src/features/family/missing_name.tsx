import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEdit from '~icons/ic/round-edit';
import type { RepresentedPatient } from '../../../contract/family';
import { displayName } from '../../core/account/represented_patients';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { ListRow } from '../../core/ui/lists/list_row';

/** So a midwife's birth report calls a child whose name nobody has entered yet. */
export const isNameless = (child: RepresentedPatient): boolean =>
  /^Nouveau-né(\s|$)/i.test(displayName(child));

/** Only the operator can enter the name of a newborn. */
export function MissingName({ child }: { child: RepresentedPatient }) {
  const pickLocalized = usePickLocalized();
  if (!isNameless(child)) return null;
  return (
    <ListRow
      leading={<IcRoundEdit />}
      tone="orange"
      title={pickLocalized("Le nom de l'enfant manque encore", "The child's name is still missing")}
      subtitle={pickLocalized(
        "Écrivez-le au support Tuvela, qui l'inscrira dans ce dossier.",
        'Write it to Tuvela support, who will enter it in this record.',
      )}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => void push('/support')}
    />
  );
}
