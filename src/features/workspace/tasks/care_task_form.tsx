import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import type {
  CareTaskCategory,
  CareTaskPriority,
  CareTaskRow,
  NamedRow,
  NewCareTask,
} from '../../../../contract/workspace/tasks';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import type { JsonMap } from '../../../core/backend/json_map';
import { createFormMap } from '../../../core/form/form_map';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { SavingFrame } from '../../../core/ui/dialogs/saving_frame';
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

interface TaskAnswers {
  title: string;
  details: string;
  category: CareTaskCategory;
  priority: CareTaskPriority;
  basis: string;
  dueAt: string | null;
  assigneeId: string;
  departmentId: string;
}

const blank: TaskAnswers = {
  title: '',
  details: '',
  category: 'CARE',
  priority: 'ROUTINE',
  basis: '',
  dueAt: null,
  assigneeId: me,
  departmentId: noDepartment,
};

function CareTaskForm({ patient }: { patient?: TaskPatient }) {
  const keptAs = `task ${patient?.patientId ?? 'without a patient'}`;
  const kept = useKeptAnswers(keptAs);
  return kept && <CareTaskQuestions patient={patient} kept={kept} keptAs={keptAs} />;
}

interface CareTaskQuestionsProps {
  patient?: TaskPatient;
  /** What was being written when the page was lost. */
  kept: JsonMap;
  keptAs: string;
}

function CareTaskQuestions({ patient, kept, keptAs }: CareTaskQuestionsProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const colleagues = useQuery(taskAssigneesProvider);
  const [titleError, setTitleError] = useState<string | null>(null);
  const [form] = useState(() => createFormMap({ ...blank }, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const answers = useStore(form.state, ({ values }) => values as unknown as TaskAnswers);
  const { title, details, category, priority, basis, dueAt, assigneeId, departmentId } = answers;
  const change = (changed: Partial<TaskAnswers>) => form.change(changed);
  const isForDepartment = departmentId !== noDepartment;
  const [createCareTask] = useState(() =>
    createOnce({
      holders,
      list: taskBoardProvider({ p_scope: 'CREATED' }),
      rowsOf: (rows) => rows,
      isSame: isSameTask,
      create: (p: NewCareTask) => callAppRpc('create_care_task', { p }),
      memory: {
        read: () => (form.values().tries ?? null) as OpenTries<CareTaskRow, NewCareTask> | null,
        write: (tries) => form.change({ tries }),
      },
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
      due_at: dueAt,
      assigned_user_id: isForDepartment || assigneeId === me ? null : assigneeId,
      assigned_department_id: isForDepartment ? departmentId : null,
    });
    markSaved();
    void holders.invalidateQueries(taskLists);
    // The patient's page doesn't list it.
    showMessageSnack(pickLocalized('Tâche créée.', 'Task created.'));
    return true;
  };
  const pickDue = async () => {
    const picked = await pickDateTime();
    if (picked) change({ dueAt: picked.toISOString() });
  };
  return (
    <SavingFrame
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
        onChange={(title) => change({ title })}
      />
      <TextField
        label={pickLocalized('Détails', 'Details')}
        multiline
        rows={2}
        maxLength={longest.details}
        value={details}
        onChange={(details) => change({ details })}
      />
      <SelectField
        label={pickLocalized('Catégorie', 'Category')}
        options={choicesOf(careTaskCategories.options, text)}
        value={category}
        onChange={(category) => change({ category })}
      />
      <ChoiceChips
        label={pickLocalized('Priorité', 'Priority')}
        options={choicesOf(careTaskPriorities.options, text)}
        value={priority}
        onChange={(priority) => change({ priority })}
      />
      {priority !== 'ROUTINE' && (
        <TextField
          label={pickLocalized(
            'Fondement de la priorité (protocole, consigne)',
            'Basis for priority (protocol, instruction)',
          )}
          maxLength={longest.basis}
          value={basis}
          onChange={(basis) => change({ basis })}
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
        onChange={(assigneeId) => change({ assigneeId })}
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
              onChange={(departmentId) => change({ departmentId })}
            />
          )
        }
      </AsyncContent>
    </SavingFrame>
  );
}

const choicesOf = <Code extends string>(
  words: Readonly<Record<Code, Parameters<ReturnType<typeof useWording>>[0]>>,
  text: ReturnType<typeof useWording>,
): Option<Code>[] => (Object.keys(words) as Code[]).map((value) => ({ value, label: text(words[value]) }));
