import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { CareTaskCard } from './care_task_card';
import { type TaskScope, taskBoardProvider } from './care_tasks';

interface TaskListProps {
  scope: TaskScope;
  empty: ReactNode;
  emptyHint?: ReactNode;
}

/** The tasks of a patient, or of the professional herself. */
export function TaskList({ scope, ...words }: TaskListProps) {
  const tasks = useQuery(taskBoardProvider(scope));
  return (
    <AsyncContent of={tasks} isEmpty={(rows) => rows.length === 0} {...words}>
      {(rows) => (
        <CardColumns inRows>
          {rows.map((task) => (
            <CareTaskCard key={task.id} task={task} />
          ))}
        </CardColumns>
      )}
    </AsyncContent>
  );
}
