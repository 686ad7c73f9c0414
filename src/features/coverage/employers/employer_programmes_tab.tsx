import { useQuery } from '@tanstack/react-query';
import IcRoundBusiness from '~icons/ic/round-business';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { push, pushView } from '../../../core/navigation/page_stack';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { programmeStatusLabel } from './employer_words';
import { insurerProgrammesProvider } from './employers';
import { ProgrammeDialog } from './programme_dialog';

/** The companies whose employees an insurer covers. */
export function EmployerProgrammesTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const programmes = useQuery(insurerProgrammesProvider(organisationId));
  return (
    <PageBody onRefresh={programmes.refetch} wide>
      <CoverageContent of={programmes}>
        {(rows) => (
          <>
            <PrimaryButton
              label={pickLocalized('Nouveau programme employeur', 'New employer programme')}
              icon={<IcRoundBusiness />}
              onPress={() => void pushView(<ProgrammeDialog organisationId={organisationId} />, 'dialog')}
            />
            <CardColumns inRows>
              {rows.map(({ id, employer_name, status, employees }) => (
                <ListRow
                  key={id}
                  title={employer_name}
                  subtitle={
                    <>
                      {`${status} • ${pickLocalized(countedInFrench(employees, 'employé'), countedInEnglish(employees, 'employee'))}`}
                      <InWords>{programmeStatusLabel(pickLocalized, status)}</InWords>
                    </>
                  }
                  trailing={<IcRoundChevronRight />}
                  onPress={() => void push(`/coverage/employers/${id}?org=${organisationId}&tab=employers`)}
                />
              ))}
            </CardColumns>
          </>
        )}
      </CoverageContent>
    </PageBody>
  );
}
