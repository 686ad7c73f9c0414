import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineAddComment from '~icons/ic/outline-add-comment';
import {
  type CareTaskEventRow,
  type CareTaskHistoryRow,
  type CareTaskRow,
  type CareTaskStatus,
  isOpenTask,
} from '../../../../contract/workspace/tasks';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './care_task_detail_sheet.module.css';
import {
  careTaskCategoryLabel,
  careTaskEventLabel,
  careTaskPriorityLabel,
  careTaskStatusLabel,
} from './care_task_words';
import { taskHistoryProvider, taskLists } from './care_tasks';

const explainTask = refusalSentences({
  ALREADY_DECIDED: [
    'Un collègue a changé cette tâche entre-temps : voyez où elle en est.',
    'A colleague has changed this task in the meantime: see where it stands.',
  ],
});

interface CareTaskDetailSheetProps {
  taskId: string;
  title: string;
}

/** One task with what can be done about it, and what has happened to it. */
export function CareTaskDetailSheet({ taskId, title }: CareTaskDetailSheetProps) {
  const pickLocalized = usePickLocalized();
  const history = useQuery(taskHistoryProvider(taskId));
  return (
    <DialogFrame title={title} isTall>
      <AsyncContent of={history}>
        {({ task, events }) => (
          <>
            <TaskFacts task={task} />
            <TaskActions task={task} />
            <SectionTitle title={pickLocalized('Historique', 'History')} />
            <Card>
              {events?.map((event, index) => (
                <EventRow key={index} event={event} />
              ))}
            </Card>
          </>
        )}
      </AsyncContent>
    </DialogFrame>
  );
}

function TaskFacts({ task }: { task: CareTaskRow }) {
  const { priority_basis: basis, due_at, patient, assigned_to, department, details } = task;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const priority = careTaskPriorityLabel(pickLocalized, task.priority);
  const facts: [label: string, value: string | null][] = [
    [pickLocalized('Catégorie', 'Category'), careTaskCategoryLabel(pickLocalized, task.category)],
    [pickLocalized('Priorité', 'Priority'), basis ? `${priority} (${basis})` : priority],
    [pickLocalized('Statut', 'Status'), careTaskStatusLabel(pickLocalized, task.status)],
    [pickLocalized('Échéance', 'Due'), due_at && format.dateTime(due_at)],
    ['Patient', patient],
    [pickLocalized('Attribuée à', 'Assigned to'), assigned_to],
    [pickLocalized('Service', 'Department'), department],
    [
      pickLocalized('Créée par', 'Created by'),
      `${task.created_by_name} • ${format.dateTime(task.created_at)}`,
    ],
  ];
  const ends: typeof facts = [
    [pickLocalized('Résultat', 'Outcome'), task.outcome_note],
    [pickLocalized('Motif', 'Reason'), task.not_done_reason],
  ];
  const lines = (shown: typeof facts) =>
    shown.map(([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />);
  return (
    <div>
      {lines(facts)}
      {details && <p className={styles.details}>{details}</p>}
      {lines(ends)}
    </div>
  );
}

function TaskActions({ task }: { task: CareTaskRow }) {
  const { id, status, created_by_me } = task;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  // Also after a failure: a colleague may have been quicker, or the answer alone was lost.
  const reloadCareTaskDetail = () =>
    Promise.all([holders.invalidateQueries(taskHistoryProvider(id)), holders.invalidateQueries(taskLists)]);
  const tell = (failure: unknown) => showMessageSnack(text(explainTask(failure)));

  const setCareTaskStatus = (p_status: CareTaskStatus, p_note: string | null) =>
    callAppRpc('set_care_task_status', { p_task: id, p_status, p_note }).finally(
      () => void reloadCareTaskDetail(),
    );
  const start = useMutation({ mutationFn: () => setCareTaskStatus('IN_PROGRESS', null), onError: tell });
  const rescheduleCareTask = useMutation({
    async mutationFn() {
      const due = await pickDateTime();
      if (!due) return;
      const p_due = due.toISOString();
      await callAppRpc('reassign_care_task', { p_task: id, p_user: null, p_due, p_note: null }).finally(
        () => void reloadCareTaskDetail(),
      );
    },
    onError: tell,
  });
  const end = (title: string, ended: CareTaskStatus) =>
    void promptText({
      keptAs: `${ended} ${id}`,
      title,
      // On a ward several patients have the same task.
      about: [task.title, task.patient].filter(Boolean).join(' • '),
      label:
        ended === 'DONE'
          ? pickLocalized('Observation (facultative)', 'Note (optional)')
          : pickLocalized('Motif (obligatoire)', 'Reason (required)'),
      required: ended !== 'DONE',
      explain: explainTask,
      send: (note) => setCareTaskStatus(ended, note),
    });
  const commentCareTask = () =>
    void promptText({
      keptAs: `task comment ${id}`,
      title: pickLocalized('Commentaire', 'Comment'),
      label: pickLocalized('Votre commentaire', 'Your comment'),
      async send(comment, { createOnce }) {
        if (comment === '') return;
        const comments = {
          list: taskHistoryProvider(id),
          rowsOf: ({ events }: CareTaskHistoryRow) => events ?? [],
          madeAt: ({ at }: CareTaskEventRow) => at,
          isSame: ({ action, note }: CareTaskEventRow, sent: string) => action === 'COMMENT' && note === sent,
          create: (p_note: string) => callAppRpc('comment_care_task', { p_task: id, p_note }),
        };
        await createOnce(comments, comment).finally(() => void reloadCareTaskDetail());
      },
    });

  const done = pickLocalized('Réalisée', 'Done');
  const notDone = pickLocalized('Non réalisée', 'Not done');
  return (
    <div className={styles.actions}>
      {status === 'PLANNED' && (
        <OutlinedButton
          label={pickLocalized('Commencer', 'Start')}
          busy={start.isPending}
          onPress={start.mutate}
        />
      )}
      {isOpenTask(status) && (
        <>
          <PrimaryButton label={done} onPress={() => end(done, 'DONE')} />
          <OutlinedButton label={notDone} onPress={() => end(notDone, 'NOT_DONE')} />
          <OutlinedButton
            label={pickLocalized("Changer l'échéance", 'Change due date')}
            busy={rescheduleCareTask.isPending}
            onPress={rescheduleCareTask.mutate}
          />
          {created_by_me && (
            <OutlinedButton
              label={pickLocalized('Annuler la tâche', 'Cancel task')}
              onPress={() => end(pickLocalized('Annuler', 'Cancel'), 'CANCELLED')}
            />
          )}
        </>
      )}
      <TextButton
        label={pickLocalized('Ajouter un commentaire', 'Add a comment')}
        icon={<IcOutlineAddComment />}
        onPress={commentCareTask}
      />
    </div>
  );
}

function EventRow({ event: { action, to, at, by, note } }: { event: CareTaskEventRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const label = careTaskEventLabel(pickLocalized, action);
  return (
    <ListRow
      title={to ? `${label} → ${careTaskStatusLabel(pickLocalized, to)}` : label}
      subtitle={[format.dateTime(at), by, note].filter(Boolean).join(' • ')}
    />
  );
}
