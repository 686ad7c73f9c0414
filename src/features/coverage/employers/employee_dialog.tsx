import { useQueryClient } from '@tanstack/react-query';
import type { ProgrammeEmployeeRow } from '../../../../contract/coverage/employers';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { type Change, explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { countQuestion } from '../written_amounts';
import { explainEmployee, programmeProvider } from './employers';

const person = [
  {
    kind: 'text',
    name: 'full_name',
    label: ['Nom complet', 'Full name'],
    required: true,
    autoComplete: 'off',
  },
  countQuestion('whole', 'dependants', ['Personnes à charge déclarées', 'Declared dependants']),
] as const satisfies Questions;

const newQuestions = [
  {
    kind: 'text',
    name: 'employee_ref',
    label: ['Matricule', 'Employee ID'],
    required: true,
    autoComplete: 'off',
  },
  ...person,
] as const satisfies Questions;

const knownQuestions = [
  {
    kind: 'text',
    name: 'employee_ref',
    label: ['Matricule', 'Employee ID'],
    locked: ['Le matricule ne change pas.', 'The employee ID never changes.'],
  },
  ...person,
  { kind: 'consent', name: 'left', label: ["A quitté l'entreprise", 'Left the company'] },
  {
    kind: 'note',
    // The backend takes nobody back under her old number.
    text: [
      "Une personne partie ne revient qu'avec un nouveau matricule : ajoutez-la alors comme nouvel employé.",
      'Whoever has left only comes back with a new employee ID: then add them as a new employee.',
    ],
    when: ({ left }) => left === true,
  },
] as const satisfies Questions;

const detailsOf = ({ full_name, dependants }: ProgrammeEmployeeRow) => ({ full_name, dependants });

const describe = (name: string, value: string): Change => ({
  label: person.find((question) => question.name === name)?.label ?? name,
  value,
});

interface EmployeeDialogProps {
  programmeId: string;
  /** None for a new one. */
  employee?: ProgrammeEmployeeRow;
}

/** Adds an employee to a programme, or corrects what is known of her. */
export function EmployeeDialog({ programmeId, employee }: EmployeeDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const list = programmeProvider(programmeId);
  // The company's manager and the insurer both correct her.
  const join = useJoinedChanges(employee ? detailsOf(employee) : null, describe);
  const frame = {
    title: pickLocalized('Employé', 'Employee'),
    saveLabel: pickLocalized('Enregistrer', 'Save'),
    explain: explainEmployee,
  };
  if (employee) {
    const { employee_ref } = employee;
    return (
      <FormDialog
        {...frame}
        name="programme_employee"
        about={`${programmeId} ${employee_ref}`}
        questions={knownQuestions}
        start={{ employee_ref, ...detailsOf(employee) }}
        explain={explainingClashes(explainEmployee)}
        save={async ({ full_name, dependants, left }) => {
          const { employees } = await holders.fetchQuery(list);
          const now = employees?.find((row) => row.employee_ref === employee_ref) ?? employee;
          await callAppRpc('upsert_program_employee', {
            p_program: programmeId,
            p: {
              employee_ref,
              ...join({ full_name, dependants: dependants ?? 0 }, detailsOf(now)),
              ...(left && { status: 'LEFT' }),
            },
          });
          await holders.invalidateQueries(list);
        }}
      />
    );
  }
  return (
    <FormDialog
      {...frame}
      name="programme_employee"
      about={programmeId}
      questions={newQuestions}
      start={{ dependants: 0 }}
      save={async ({ employee_ref, full_name, dependants }, { createOnce }) => {
        await createOnce(
          {
            list,
            rowsOf: ({ employees }) => employees ?? [],
            isSame: (row, sent) => row.employee_ref === sent.employee_ref && row.full_name === sent.full_name,
            async create(sent: { employee_ref: string; full_name: string; dependants: number }) {
              // Sent with a colleague's number, it would overwrite her.
              const { employees } = await holders.fetchQuery(list);
              if (
                employees?.some((row) => foldForSearch(row.employee_ref) === foldForSearch(sent.employee_ref))
              )
                throw new Refusal('ALREADY_EXISTS');
              await callAppRpc('upsert_program_employee', { p_program: programmeId, p: sent });
            },
          },
          { employee_ref, full_name, dependants: dependants ?? 0 },
        );
        await holders.invalidateQueries(list);
      }}
    />
  );
}
