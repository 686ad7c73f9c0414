import { useQueryClient } from '@tanstack/react-query';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundRadioButtonUnchecked from '~icons/ic/round-radio-button-unchecked';
import { type CareTaskRow, type CareTaskStatus, isOpenTask } from '../../../../contract/workspace/tasks';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import styles from './care_task_card.module.css';
import { CareTaskDetailSheet } from './care_task_detail_sheet';
import {
  careTaskCategoryLabel,
  careTaskPriorities,
  careTaskPriorityLabel,
  careTaskStatusLabel,
} from './care_task_words';
import { taskLists } from './care_tasks';

function StatusMark({ status, tone }: { status: CareTaskStatus; tone: Tone }) {
  const isOpen = isOpenTask(status);
  const Icon = isOpen ? IcRoundRadioButtonUnchecked : status === 'DONE' ? IcRoundCheckCircle : IcRoundCancel;
  return (
    <span className={styles.mark} style={toneStyle(isOpen ? tone : 'grey')} aria-hidden="true">
      <Icon />
    </span>
  );
}

/** One task; a tap opens everything about it. */
export function CareTaskCard({ task }: { task: CareTaskRow }) {
  const { id, title, status, priority } = task;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const tone = careTaskPriorities.tone(priority);
  const open = async () => {
    await pushView(<CareTaskDetailSheet taskId={id} title={title} />, 'sheet');
    // A colleague may have changed it as well.
    await holders.invalidateQueries(taskLists);
  };
  return (
    <ListRow
      leading={<StatusMark status={status} tone={tone} />}
      title={
        <span className={styles.title}>
          {title}
          {priority !== 'ROUTINE' && (
            <StatusChip label={careTaskPriorityLabel(pickLocalized, priority)} tone={tone} />
          )}
        </span>
      }
      subtitle={<TaskFacts task={task} />}
      onPress={open}
    />
  );
}

function TaskFacts({ task }: { task: CareTaskRow }) {
  const { category, status, due_at, overdue, patient, assigned_to, mine, department } = task;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <span className={styles.facts}>
      <span>{careTaskCategoryLabel(pickLocalized, category)}</span>
      <span>{careTaskStatusLabel(pickLocalized, status)}</span>
      {due_at && (
        <span className={overdue ? styles.overdue : undefined}>
          {pickLocalized('Échéance', 'Due')} {format.dateTime(due_at)}
        </span>
      )}
      {overdue && <span className={styles.overdue}>{pickLocalized('EN RETARD', 'OVERDUE')}</span>}
      {patient && <strong>{labelled(pickLocalized, 'Patient', patient)}</strong>}
      {assigned_to && !mine && <span>→ {assigned_to}</span>}
      {department && <span>{labelled(pickLocalized, ['Service', 'Department'], department)}</span>}
    </span>
  );
}
