import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import type { MyStaffDeclarationRow } from '../../../../contract/facility/staff_declarations';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { InvitationForm } from './invitation_form';
import { PeriodNote } from './period_note';
import { myStaffDeclarationsProvider, reloadStaff } from './staff';
import { declarationStatusColor, declarationStatusLabel, staffCategoryLabel } from './staff_words';

/** The facility waits for her yes or no. */
const isAsked = ({ affiliation_status }: MyStaffDeclarationRow): boolean => affiliation_status === 'PENDING';

/** What facilities have declared about the signed-in person, and the code by which she joins one. */
export function MyStaffDeclarationsPage() {
  const pickLocalized = usePickLocalized();
  const declarations = useQuery(myStaffDeclarationsProvider);
  return (
    <SimplePage
      title={pickLocalized("Mes déclarations d'établissement", 'My facility declarations')}
      onRefresh={declarations.refetch}
      wide
    >
      <InvitationForm />
      <AsyncContent
        of={declarations}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune déclaration à votre nom.', 'No declaration in your name.')}
        emptyHint={pickLocalized(
          'Elle apparaît ici quand un établissement vous déclare, ou quand vous entrez son code.',
          'It appears here when a facility declares you, or when you enter its code.',
        )}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((row) => (
              <DeclarationCard key={row.id} row={row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function DeclarationCard({ row }: { row: MyStaffDeclarationRow }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { id, organization, status, category, department, starts_on, ends_on } = row;
  const confirm = async () => {
    await push('/application');
    reloadStaff(holders);
  };
  return (
    <ItemCard
      leading={<IcOutlineBadge />}
      tone={declarationStatusColor(status)}
      title={organization}
      subtitle={[
        declarationStatusLabel(pickLocalized, status),
        staffCategoryLabel(pickLocalized, category),
        department,
        `${starts_on ?? '—'} → ${ends_on ?? '—'}`,
        isAsked(row) &&
          pickLocalized(
            'rattachement à confirmer dans Profil → Mes établissements',
            'engagement to confirm in Profile → My facilities',
          ),
      ]
        .filter(Boolean)
        .join(' • ')}
      onPress={() => void push(`/my-staff-declarations/${id}`)}
    >
      <PeriodNote of={row} canRenew={false} />
      {isAsked(row) && <TonalButton label={pickLocalized('Répondre', 'Answer')} onPress={confirm} />}
    </ItemCard>
  );
}
