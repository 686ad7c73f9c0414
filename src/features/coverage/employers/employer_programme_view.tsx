import { useQuery } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundPersonAdd from '~icons/ic/round-person-add';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import {
  fewestToShow,
  type ProgrammeEmployeeRow,
  type ProgrammeViewRow,
} from '../../../../contract/coverage/employers';
import { push, pushView } from '../../../core/navigation/page_stack';
import { countedInEnglish } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { labelled } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { CoverageContent } from '../coverage_content';
import { serviceCategoryLabel } from '../coverage_words';
import { EmployeeDialog } from './employee_dialog';
import styles from './employer_programme_view.module.css';
import { employeeCoverageLabel, employeeStatusLabel } from './employer_words';
import { programmeProvider } from './employers';

interface EmployerProgrammeViewProps {
  programmeId: string;
  /** Otherwise the company's manager. */
  isInsurer: boolean;
}

/** What an insurer covers of a company's employees; it holds nothing medical. */
export function EmployerProgrammeView({ programmeId, isInsurer }: EmployerProgrammeViewProps) {
  const pickLocalized = usePickLocalized();
  const programme = useQuery(programmeProvider(programmeId));
  const editProgrammeEmployee = (employee?: ProgrammeEmployeeRow) =>
    void pushView(<EmployeeDialog programmeId={programmeId} employee={employee} />, 'dialog');
  return (
    <SimplePage
      title={pickLocalized('Programme employeur', 'Employer programme')}
      onRefresh={programme.refetch}
      wide
    >
      <CoverageContent of={programme}>
        {(view) => (
          <>
            <Summary {...view} />
            {view.employees && view.employees.length > 0 && (
              <RowColumns>
                {view.employees.map((employee) => (
                  <EmployeeRow
                    key={employee.employee_ref}
                    employee={employee}
                    onPress={() => editProgrammeEmployee(employee)}
                  />
                ))}
              </RowColumns>
            )}
            {isInsurer && (
              <ListRow
                leading={<IcRoundSupportAgent />}
                tone="blue"
                title={pickLocalized("Gestionnaire de l'entreprise", 'Company manager')}
                subtitle={pickLocalized(
                  'Le support Tuvela le désigne à votre demande.',
                  'Tuvela support designates them at your request.',
                )}
                trailing={<IcRoundChevronRight />}
                onPress={() => void push('/support')}
              />
            )}
            {view.employees?.some(isWithoutCover) && <HowToBeCovered {...view.program} />}
            <BottomBar>
              <PrimaryButton
                label={pickLocalized('Employé', 'Employee')}
                icon={<IcRoundPersonAdd />}
                onPress={() => editProgrammeEmployee()}
              />
            </BottomBar>
          </>
        )}
      </CoverageContent>
    </SimplePage>
  );
}

function Summary({ program, totals, spending_by_category: spending }: ProgrammeViewRow) {
  const pickLocalized = usePickLocalized();
  // Also where a backend would tell.
  const isTooSmall = (totals?.covered ?? 0) < fewestToShow;
  const shown = isTooSmall ? null : spending;
  const counts: [label: string, count: number | null | undefined][] = [
    [pickLocalized('Employés', 'Employees'), totals?.employees],
    [pickLocalized('Couverts', 'Covered'), totals?.covered],
    [pickLocalized('Personnes à charge', 'Dependants'), totals?.dependants_declared],
    [pickLocalized('Expirent sous 30 j', 'Expiring in 30 d'), totals?.expiring_30_days],
  ];
  return (
    <Card>
      <SectionTitle title={program.employer_name} />
      <p>{labelled(pickLocalized, ['Organisme', 'Insurer'], program.insurer)}</p>
      {program.premium_terms && <p>{program.premium_terms}</p>}
      <div className={styles.totals}>
        {counts.map(([label, count]) => (
          <StatusChip key={label} label={labelled(pickLocalized, label, count ?? 0)} tone="blue" />
        ))}
      </div>
      <p>
        <strong>
          {pickLocalized(
            "Dépenses de l'année par catégorie (montants pris en charge, sans aucune donnée médicale)",
            'Spending this year by category (covered amounts, no medical data)',
          )}
        </strong>
      </p>
      {isTooSmall && (
        <p>
          {pickLocalized(
            `Elles s'affichent à partir de ${fewestToShow} employés couverts : avec moins, on reconnaîtrait les soins de chacun.`,
            `They show from ${fewestToShow} covered employees on: with fewer, one could tell whose care it was.`,
          )}
        </p>
      )}
      {!isTooSmall && !spending?.length && (
        <p>
          {pickLocalized(
            `Rien à afficher : une catégorie apparaît quand au moins ${fewestToShow} personnes y ont eu des soins.`,
            `Nothing to show: a category appears once at least ${fewestToShow} people have had care in it.`,
          )}
        </p>
      )}
      {shown?.map(({ category, insurer_minor, currency }) => (
        <p key={category}>
          {`• ${labelled(pickLocalized, serviceCategoryLabel(pickLocalized, category), formatMinorFixed(insurer_minor, currency))}`}
        </p>
      ))}
    </Card>
  );
}

const isWithoutCover = ({ status, coverage_status }: ProgrammeEmployeeRow): boolean =>
  status !== 'LEFT' && !coverage_status;

/** Being on the list covers nobody. */
function HowToBeCovered({ insurer, employer_name }: ProgrammeViewRow['program']) {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="orange">
      {pickLocalized(
        `Pour être couvert, chaque employé s'inscrit lui-même auprès de ${insurer} dans Tuvela et écrit « ${employer_name} » comme employeur.`,
        `To be covered, each employee joins ${insurer} in Tuvela and writes “${employer_name}” as the employer.`,
      )}
    </InfoNote>
  );
}

function EmployeeRow({ employee, onPress }: { employee: ProgrammeEmployeeRow; onPress: () => void }) {
  const { employee_ref, full_name, status, coverage_status, valid_until, dependants } = employee;
  const pickLocalized = usePickLocalized();
  const facts = [
    status,
    coverage_status && `${pickLocalized('couverture', 'coverage')} ${coverage_status}`,
    valid_until && `${pickLocalized("jusqu'au", 'until')} ${valid_until}`,
    pickLocalized(`${dependants} à charge`, countedInEnglish(dependants, 'dependant')),
  ];
  const meaning = [
    employeeStatusLabel(pickLocalized, status),
    isWithoutCover(employee) &&
      pickLocalized(
        "sans couverture : aucune adhésion à ce nom n'indique cette entreprise",
        'no cover: no membership under this name that names this company',
      ),
    coverage_status &&
      `${pickLocalized('couverture', 'coverage')} ${employeeCoverageLabel(pickLocalized, coverage_status)}`,
  ];
  return (
    <ListRow
      title={`${full_name} • ${employee_ref}`}
      subtitle={
        <>
          {facts.filter(Boolean).join(' • ')}
          <InWords>{meaning.filter(Boolean).join(' • ')}</InWords>
        </>
      }
      onPress={onPress}
    />
  );
}
