import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import {
  type CareTaskRow,
  longestTaskTitle,
  type NamedRow,
  type NewCareTask,
} from '../../../../contract/workspace/tasks';
import { shortestText } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { type Option, SelectField } from '../../../core/ui/fields/select_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { careTaskCategories, careTaskPriorities } from './care_task_words';
import { taskAssigneesProvider, taskBoardProvider, taskLists } from './care_tasks';
import type { TaskPatient, TaskProposal } from './open_care_task_form';

/** The choices that name nobody. */
const [me, noDepartment] = ['me', 'none'];

const instantOf = (value: string | null) => value && Date.parse(value);

const isSameTask = (row: CareTaskRow, sent: NewCareTask): boolean =>
  row.title === sent.title &&
  (row.details ?? '') === sent.details &&
  row.category === sent.category &&
  row.priority === sent.priority &&
  instantOf(row.due_at) === instantOf(sent.due_at);

const optionsOf = (rows: readonly NamedRow[]): Option[] =>
  rows.map(({ id, name }) => ({ value: id, label: name }));

const questions = [
  {
    kind: 'text',
    name: 'title',
    label: ['Titre', 'Title'],
    required: true,
    missing: ['Indiquez le titre de la tâche.', 'Enter the task title.'],
    fewest: shortestText,
    most: longestTaskTitle,
    isCounted: true,
  },
  { kind: 'text', name: 'details', label: ['Détails', 'Details'], lines: 2, most: 2000 },
  {
    kind: 'select',
    name: 'category',
    label: ['Catégorie', 'Category'],
    options: careTaskCategories.options,
    assumed: 'CARE',
  },
  {
    kind: 'select',
    look: 'segments',
    name: 'priority',
    label: ['Priorité', 'Priority'],
    options: careTaskPriorities.options,
    assumed: 'ROUTINE',
  },
  {
    kind: 'text',
    name: 'basis',
    label: ['Fondement de la priorité (protocole, consigne)', 'Basis for priority (protocol, instruction)'],
    most: 300,
    when: ({ priority = 'ROUTINE' }) => priority !== 'ROUTINE',
  },
  { kind: 'own', name: 'dueAt', read: (value: unknown) => textOf(value) || null, view: <DueField /> },
  {
    kind: 'own',
    name: 'assigneeId',
    read: (value: unknown) => textOf(value) || me,
    view: <AssigneeFields />,
  },
  { kind: 'own', name: 'departmentId', read: (value: unknown) => textOf(value) || noDepartment, view: null },
] as const satisfies Questions;

interface CareTaskFormProps {
  patient?: TaskPatient;
  proposal?: TaskProposal;
}

export function CareTaskForm({ patient, proposal }: CareTaskFormProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="task"
      about={[patient?.patientId ?? 'without a patient', proposal?.title].filter(Boolean).join(' ')}
      ofNow
      start={proposal}
      title={pickLocalized('Nouvelle tâche', 'New task')}
      saveLabel={pickLocalized('Créer la tâche', 'Create task')}
      questions={questions}
      save={async (answers, { createOnce }) => {
        const { title, details, category, priority, basis, dueAt, assigneeId, departmentId } = answers;
        const isForDepartment = departmentId !== noDepartment;
        await createOnce(
          {
            list: taskBoardProvider({ p_scope: 'CREATED' }),
            rowsOf: (rows) => rows,
            isSame: isSameTask,
            madeAt: (row) => row.created_at,
            create: (p: NewCareTask) => callAppRpc('create_care_task', { p }),
          },
          {
            patient_id: patient?.patientId ?? null,
            title,
            details,
            category,
            priority,
            priority_basis: basis,
            due_at: dueAt,
            assigned_user_id: isForDepartment || assigneeId === me ? null : assigneeId,
            assigned_department_id: isForDepartment ? departmentId : null,
          },
        );
        void holders.invalidateQueries(taskLists);
        // The patient's page doesn't list it.
        showMessageSnack(pickLocalized('Tâche créée.', 'Task created.'));
        return true;
      }}
    >
      {patient && <p>{labelled(pickLocalized, 'Patient', patient.label)}</p>}
    </FormDialog>
  );
}

function DueField() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { value, change } = useFormField('dueAt');
  const dueAt = textOf(value);
  const pickDue = async () => {
    const picked = await pickDateTime();
    if (picked) change(picked.toISOString());
  };
  return (
    <OutlinedButton
      label={dueAt ? format.dateTime(dueAt) : pickLocalized('Échéance (facultative)', 'Due date (optional)')}
      icon={<IcOutlineSchedule />}
      onPress={pickDue}
    />
  );
}

/** A colleague, or a whole department in her place. */
function AssigneeFields() {
  const pickLocalized = usePickLocalized();
  const colleagues = useQuery(taskAssigneesProvider);
  const assignee = useFormField('assigneeId');
  const department = useFormField('departmentId');
  const departmentId = textOf(department.value) || noDepartment;
  const isForDepartment = departmentId !== noDepartment;
  return (
    <>
      <SelectField
        label={pickLocalized('Attribuer à', 'Assign to')}
        options={[
          { value: me, label: pickLocalized('Moi', 'Me') },
          ...optionsOf(colleagues.data?.assignees ?? []),
        ]}
        disabled={isForDepartment}
        hint={pickLocalized('Tout le service', 'The whole department')}
        value={isForDepartment ? null : textOf(assignee.value) || me}
        onChange={assignee.change}
      />
      <AsyncContent
        name={pickLocalized('Collègues et services', 'Colleagues and departments')}
        of={colleagues}
      >
        {({ departments }) =>
          departments.length > 0 && (
            <SelectField
              label={pickLocalized('Ou à un service', 'Or to a department')}
              options={[
                { value: noDepartment, label: pickLocalized('Aucun service', 'No department') },
                ...optionsOf(departments),
              ]}
              value={departmentId}
              onChange={department.change}
            />
          )
        }
      </AsyncContent>
    </>
  );
}
