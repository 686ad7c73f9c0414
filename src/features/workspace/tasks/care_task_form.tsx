import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import type {
  CareTaskCategory,
  CareTaskPriority,
  CareTaskRow,
  NamedRow,
  NewCareTask,
} from '../../../../contract/workspace/tasks';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { type Option, SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { careTaskCategories, careTaskPriorities } from './care_task_words';
import { taskAssigneesProvider, taskBoardProvider, taskLists } from './care_tasks';

export interface TaskPatient {
  patientId: string;
  label: string;
}

/** Plans a task, for a patient or for none; whether one was created. */
export const openCareTaskForm = async (patient?: TaskPatient): Promise<boolean> =>
  (await pushView<boolean>(<CareTaskForm patient={patient} />, 'sheet')) === true;

/** The choices that name nobody. */
const [me, noDepartment] = ['me', 'none'];

const shortestTitle = 2;
const longest = { title: 200, details: 2000, basis: 300 };

const instantOf = (value: string | null) => value && Date.parse(value);

const isSameTask = (row: CareTaskRow, sent: NewCareTask): boolean =>
  row.title === sent.title &&
  (row.details ?? '') === sent.details &&
  row.category === sent.category &&
  row.priority === sent.priority &&
  instantOf(row.due_at) === instantOf(sent.due_at);

const optionsOf = (rows: readonly NamedRow[]): Option[] =>
  rows.map(({ id, name }) => ({ value: id, label: name }));

function CareTaskForm({ patient }: { patient?: TaskPatient }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const colleagues = useQuery(taskAssigneesProvider);
  const [title, setTitle] = useState('');
  const [titleError, setTitleError] = useState<string | null>(null);
  const [details, setDetails] = useState('');
  const [category, setCategory] = useState<CareTaskCategory>('CARE');
  const [priority, setPriority] = useState<CareTaskPriority>('ROUTINE');
  const [basis, setBasis] = useState('');
  const [dueAt, setDueAt] = useState<Date | null>(null);
  const [assigneeId, setAssigneeId] = useState(me);
  const [departmentId, setDepartmentId] = useState(noDepartment);
  const isForDepartment = departmentId !== noDepartment;
  const [createCareTask] = useState(() =>
    createOnce({
      holders,
      list: taskBoardProvider({ p_scope: 'CREATED' }),
      rowsOf: (rows) => rows,
      isSame: isSameTask,
      create: (p: NewCareTask) => callAppRpc('create_care_task', { p }),
    }),
  );

  const check = () => {
    const isMissing = title.trim().length < shortestTitle;
    setTitleError(
      isMissing ? pickLocalized('Indiquez le titre de la tâche.', 'Enter the task title.') : null,
    );
    return !isMissing;
  };
  const save = async () => {
    await createCareTask({
      patient_id: patient?.patientId ?? null,
      title: title.trim(),
      details: details.trim(),
      category,
      priority,
      priority_basis: priority === 'ROUTINE' ? '' : basis.trim(),
      due_at: dueAt?.toISOString() ?? null,
      assigned_user_id: isForDepartment || assigneeId === me ? null : assigneeId,
      assigned_department_id: isForDepartment ? departmentId : null,
    });
    void holders.invalidateQueries(taskLists);
    // The patient's page doesn't list it.
    showMessageSnack(pickLocalized('Tâche créée.', 'Task created.'));
    return true;
  };
  const pickDue = async () => {
    const picked = await pickDateTime();
    if (picked) setDueAt(picked);
  };
  return (
    <SavingDialog
      title={pickLocalized('Nouvelle tâche', 'New task')}
      saveLabel={pickLocalized('Créer la tâche', 'Create task')}
      check={check}
      save={save}
    >
      {patient && <p>Patient : {patient.label}</p>}
      <TextField
        label={pickLocalized('Titre', 'Title')}
        required
        error={titleError}
        maxLength={longest.title}
        note={`${title.length}/${longest.title}`}
        value={title}
        onChange={setTitle}
      />
      <TextField
        label={pickLocalized('Détails', 'Details')}
        multiline
        rows={2}
        maxLength={longest.details}
        value={details}
        onChange={setDetails}
      />
      <SelectField
        label={pickLocalized('Catégorie', 'Category')}
        options={choicesOf(careTaskCategories.options, text)}
        value={category}
        onChange={setCategory}
      />
      <ChoiceChips
        label={pickLocalized('Priorité', 'Priority')}
        options={choicesOf(careTaskPriorities.options, text)}
        value={priority}
        onChange={setPriority}
      />
      {priority !== 'ROUTINE' && (
        <TextField
          label={pickLocalized(
            'Fondement de la priorité (protocole, consigne)',
            'Basis for priority (protocol, instruction)',
          )}
          maxLength={longest.basis}
          value={basis}
          onChange={setBasis}
        />
      )}
      <OutlinedButton
        label={
          dueAt ? format.dateTime(dueAt) : pickLocalized('Échéance (facultative)', 'Due date (optional)')
        }
        icon={<IcOutlineSchedule />}
        onPress={pickDue}
      />
      <SelectField
        label={pickLocalized('Attribuer à', 'Assign to')}
        options={[
          { value: me, label: pickLocalized('Moi', 'Me') },
          ...optionsOf(colleagues.data?.assignees ?? []),
        ]}
        // A department takes the place of a person.
        disabled={isForDepartment}
        hint={pickLocalized('Tout le service', 'The whole department')}
        value={isForDepartment ? null : assigneeId}
        onChange={setAssigneeId}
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
              onChange={setDepartmentId}
            />
          )
        }
      </AsyncContent>
    </SavingDialog>
  );
}

const choicesOf = <Code extends string>(
  words: Readonly<Record<Code, Parameters<ReturnType<typeof useWording>>[0]>>,
  text: ReturnType<typeof useWording>,
): Option<Code>[] => (Object.keys(words) as Code[]).map((value) => ({ value, label: text(words[value]) }));
