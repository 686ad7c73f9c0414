import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { displayName } from '../../core/account/represented_patients';
import { useFormField } from '../../core/form/form_field';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { ListRow } from '../../core/ui/lists/list_row';
import { isNameless } from './missing_name';

/** A child who was born with a midwife of Tuvela has a record from her first day: a second one would part her vaccines. */
export function RegisteredAlready() {
  const pickLocalized = usePickLocalized();
  const { value: birthday } = useFormField('date_of_birth');
  const family = useQuery(keptFamilyProvider).data?.data ?? [];
  return family
    .filter((child) => child.status === 'VERIFIED' && (child.date_of_birth === birthday || isNameless(child)))
    .map((child) => (
      <ListRow
        key={child.patient_id}
        leading={<IcRoundChildCare />}
        tone="orange"
        title={displayName(child)}
        subtitle={pickLocalized(
          "A déjà un dossier. Si c'est le même enfant, ouvrez-le. Pour un jumeau sans dossier, continuez.",
          'Already has a record. If this is the same child, open it. For a twin without a record, go on.',
        )}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={() => void push(`/family/${child.patient_id}`)}
      />
    ));
}
