import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { InWords } from '../../../core/ui/facts/in_words';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { programmeStatusLabel } from './employer_words';
import { managedProgrammesProvider } from './employers';

/** Where a company's manager looks after the cover of its employees. */
export function EmployerSpacePage() {
  const pickLocalized = usePickLocalized();
  const programmes = useQuery(managedProgrammesProvider);
  return (
    <SimplePage
      title={pickLocalized('Espace employeur', 'Employer space')}
      onRefresh={programmes.refetch}
      wide
    >
      <AsyncContent
        of={programmes}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          'Aucun programme. Votre organisme de couverture vous désigne comme gestionnaire de votre entreprise.',
          "No programme. Your insurer designates you as your company's manager.",
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map(({ id, employer_name, insurer, status }) => (
              <ListRow
                key={id}
                title={employer_name}
                subtitle={
                  <>
                    {`${insurer} • ${status}`}
                    <InWords>{programmeStatusLabel(pickLocalized, status)}</InWords>
                  </>
                }
                trailing={<IcRoundChevronRight />}
                onPress={() => void push(`/employer/${id}`)}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
