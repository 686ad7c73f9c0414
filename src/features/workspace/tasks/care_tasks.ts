import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { sharedWork } from '../../../core/state/shared_work';

export type TaskScope = { p_scope: 'MINE' | 'CREATED' } | { p_scope: 'PATIENT'; p_patient: string };

/** By this all lists of tasks are read again: a change shows in several of them. */
export const taskLists = { queryKey: ['my_task_board'] };

export const taskBoardProvider = (scope: TaskScope) =>
  queryOptions({
    queryKey: [...taskLists.queryKey, scope],
    queryFn: async () => (await callAppRpc('my_task_board', scope)) ?? [],
    ...sharedWork,
  });

export const taskHistoryProvider = (taskId: string) =>
  queryOptions({
    queryKey: ['care_task_history', taskId],
    queryFn: () => callAppRpc('care_task_history', { p_task: taskId }),
    staleTime: 0,
  });

/** To whom a task can be given. */
export const taskAssigneesProvider = queryOptions({
  queryKey: ['task_assignees'],
  queryFn: async () => {
    const assignees = (await callAppRpc('task_assignees')) ?? [];
    const departments = (await callAppRpc('my_departments')) ?? [];
    return { assignees, departments };
  },
});
