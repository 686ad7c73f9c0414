import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import type { MyStaffDeclarationRow } from '../../../../contract/facility/staff_declarations';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { InvitationForm } from './invitation_form';
import { myStaffDeclarationsProvider, reloadStaff } from './staff';
import { staffCategories, staffStatuses } from './staff_words';

/** What facilities have declared about the signed-in person, and the code by which she joins one. */
export function MyStaffDeclarationsPage() {
  const pickLocalized = usePickLocalized();
  const declarations = useQuery(myStaffDeclarationsProvider);
  return (
    <SimplePage
      title={pickLocalized("Mes déclarations d'établissement", 'My facility declarations')}
      onRefresh={declarations.refetch}
    >
      <InvitationForm />
      <AsyncContent
        of={declarations}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune déclaration à votre nom.', 'No declaration in your name.')}
      >
        {(rows) => rows.map((row) => <DeclarationRow key={row.id} row={row} />)}
      </AsyncContent>
    </SimplePage>
  );
}

function DeclarationRow({ row }: { row: MyStaffDeclarationRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { id, organization, status, category, department, starts_on, ends_on, affiliation_status } = row;
  const day = (value: string | null) => (value ? format.date(value) : '—');
  const isAsked = affiliation_status === 'PENDING';
  const confirm = async () => {
    await push('/application');
    reloadStaff(holders);
  };
  return (
    <ListRow
      leading={<IcOutlineBadge />}
      tone={staffStatuses.tone(status)}
      title={organization}
      subtitle={[
        staffStatuses.label(pickLocalized, status),
        staffCategories.label(pickLocalized, category),
        department,
        `${day(starts_on)} → ${day(ends_on)}`,
        isAsked && pickLocalized('rattachement à confirmer', 'engagement to confirm'),
      ]
        .filter(Boolean)
        .join(' • ')}
      action={isAsked && <TextButton label={pickLocalized('Répondre', 'Answer')} onPress={confirm} />}
      onPress={() => void push(`/my-staff-declarations/${id}`)}
    />
  );
}
