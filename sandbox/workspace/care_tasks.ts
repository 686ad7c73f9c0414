import type { OtherTitleKey } from '../../contract/connect/notification_title_key';
import {
  type CareTaskEventAction,
  type CareTaskRow,
  type CareTaskStatus,
  isOpenTask,
  longestTaskTitle,
  type TaskProcedures,
} from '../../contract/workspace/tasks';
import { shortestText } from '../../contract/written_texts';
import { departmentsOf, isAtWork, staffOf } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { CareTask } from './tables';

/** How long after its time the author hears of a task that nobody has done. */
const patience = { hours: -2 };

type Task = Readonly<CareTask>;

const isOpen = ({ status }: Task) => isOpenTask(status);
const isOverdue = (task: Task, { clock }: World) =>
  isOpen(task) && task.dueAt !== null && task.dueAt < clock.now();

/** Whoever has to do it: one person, or all of a department until one of them takes it. */
const doersOf = (world: World, { assignedUserId, assignedDepartmentId }: Task): string[] =>
  assignedUserId ? [assignedUserId] : staffOf(world, assignedDepartmentId);

function tell(world: World, userIds: string[], titleKey: OtherTitleKey): void {
  for (const userId of userIds) world.notify(userId, { category: 'CARE_TASK', titleKey });
}

function note(
  { tables, clock }: World,
  taskId: string,
  action: CareTaskEventAction,
  more: { userId?: string; toStatus?: CareTaskStatus; note?: string | null } = {},
): void {
  const { userId = null, toStatus = null } = more;
  const text = more.note?.trim() || null;
  tables.careTaskEvents.insert({ taskId, action, userId, toStatus, note: text, at: clock.now() });
}

/** Tells once of each task whose time has passed: first those who are to do it, then its author. */
export function remindOfTasks(world: World): void {
  const { tables, clock } = world;
  const wasTold = (task: Task, action: CareTaskEventAction) =>
    tables.careTaskEvents.find(
      (event) => event.taskId === task.id && event.action === action && event.at >= (task.dueAt ?? ''),
    );
  for (const task of tables.careTasks.where((each) => isOverdue(each, world))) {
    if (!wasTold(task, 'OVERDUE_NOTIFIED')) {
      note(world, task.id, 'OVERDUE_NOTIFIED');
      tell(world, doersOf(world, task), 'notifTaskOverdue');
    }
    const isEscalated =
      (task.dueAt ?? '') < clock.now(patience) && task.assignedUserId !== task.createdByUserId;
    if (isEscalated && !wasTold(task, 'ESCALATED')) {
      note(world, task.id, 'ESCALATED');
      tell(world, [task.createdByUserId], 'notifTaskEscalated');
    }
  }
}

const isForCaller = (caller: Caller, world: World, task: Task): boolean =>
  task.assignedUserId === caller.userId ||
  (task.assignedDepartmentId !== null &&
    departmentsOf(world, caller.userId).includes(task.assignedDepartmentId));

/** The author, who does it, and who cares for the patient; as long as they may work. */
function mustSeeTask(caller: Caller, world: World, taskId: string): Task {
  caller.must(caller.isVerifiedProfessional());
  const task = world.tables.careTasks.mustGet(taskId);
  const { createdByUserId, patientId } = task;
  caller.must(
    createdByUserId === caller.userId ||
      isForCaller(caller, world, task) ||
      (patientId !== null && caller.caresFor(patientId)),
  );
  return task;
}

/** To whom she can give a task: verified, and at work where she is. */
function colleaguesOf(caller: Caller, world: World): string[] {
  const userId = caller.mustBeSignedIn();
  const { affiliations } = world.tables;
  const colleagues = affiliations.where(
    (each) => isAtWork(world, each) && each.userId !== userId && caller.worksAt(each.organisationId),
  );
  return [...new Set(colleagues.map((colleague) => colleague.userId))];
}

/** Nobody else hears of a patient by way of a task. */
function mustBeColleague(caller: Caller, world: World, userId: string | null): void {
  caller.must(userId === null || userId === caller.userId || colleaguesOf(caller, world).includes(userId));
}

function rowOf(task: Task, caller: Caller, tables: Tables, world: World): CareTaskRow {
  const { id, title, category, status, priority, dueAt, assignedUserId, createdByUserId } = task;
  const name = (userId: string | null) => tables.profiles.get(userId)?.fullName ?? null;
  return {
    id,
    title,
    details: task.details || null,
    category,
    status,
    priority,
    priority_basis: task.priorityBasis || null,
    due_at: dueAt,
    overdue: isOverdue(task, world),
    patient: tables.patients.get(task.patientId)?.fullName ?? null,
    assigned_to: name(assignedUserId),
    department: tables.departments.get(task.assignedDepartmentId)?.name ?? null,
    created_by_name: name(createdByUserId) ?? '',
    created_at: task.createdAt,
    mine: assignedUserId === caller.userId,
    created_by_me: createdByUserId === caller.userId,
    outcome_note: task.outcomeNote,
    not_done_reason: task.notDoneReason,
  };
}

const urgencies: CareTask['priority'][] = ['URGENT', 'PRIORITY', 'ROUTINE'];

/** What has to be done first; what has ended comes last, the newest first. */
function byUrgency(one: Task, other: Task): number {
  if (isOpen(one) !== isOpen(other)) return isOpen(one) ? -1 : 1;
  if (!isOpen(one)) return other.createdAt.localeCompare(one.createdAt);
  const never = '9999';
  return (
    urgencies.indexOf(one.priority) - urgencies.indexOf(other.priority) ||
    (one.dueAt ?? never).localeCompare(other.dueAt ?? never) ||
    one.createdAt.localeCompare(other.createdAt)
  );
}

const endings = { DONE: 'notifTaskDone', NOT_DONE: 'notifTaskNotDone' } as const;

export const taskProcedures: Implementation<TaskProcedures> = {
  my_task_board(params, caller, tables, world) {
    caller.must(caller.isVerifiedProfessional());
    remindOfTasks(world);
    if (params.p_scope === 'PATIENT') caller.mustCareFor(params.p_patient);
    const isWanted = (task: Task) => {
      if (params.p_scope === 'PATIENT') return task.patientId === params.p_patient;
      if (params.p_scope === 'CREATED') return task.createdByUserId === caller.userId;
      return isOpen(task) && isForCaller(caller, world, task);
    };
    return tables.careTasks
      .where(isWanted)
      .sort(byUrgency)
      .map((task) => rowOf(task, caller, tables, world));
  },

  care_task_history({ p_task }, caller, tables, world) {
    remindOfTasks(world);
    const task = mustSeeTask(caller, world, p_task);
    return {
      task: rowOf(task, caller, tables, world),
      events: tables.careTaskEvents
        .where(({ taskId }) => taskId === p_task)
        .map(({ action, toStatus, at, userId, note: text }) => ({
          action,
          to: toStatus,
          at,
          by: tables.profiles.get(userId)?.fullName ?? null,
          note: text,
        })),
    };
  },

  task_assignees(_params, caller, { profiles }, world) {
    return colleaguesOf(caller, world)
      .map((id) => ({ id, name: profiles.get(id)?.fullName ?? '' }))
      .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
  },

  my_departments(_params, caller, { departments }) {
    caller.mustBeSignedIn();
    return departments
      .where(({ organisationId }) => caller.worksAt(organisationId))
      .map(({ id, name }) => ({ id, name }))
      .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
  },

  create_care_task({ p }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    caller.must(caller.isVerifiedProfessional());
    const title = p.title.trim();
    if (title.length < shortestText || title.length > longestTaskTitle) throw new Refusal('FIELDS_MISSING');
    if (p.patient_id) caller.mustCareFor(p.patient_id);
    mustBeColleague(caller, world, p.assigned_user_id);
    if (p.assigned_department_id !== null) {
      caller.mustWorkAt(tables.departments.mustGet(p.assigned_department_id).organisationId);
    }
    const isOwn = p.assigned_user_id === null && p.assigned_department_id === null;
    const task = tables.careTasks.insert({
      patientId: p.patient_id,
      title,
      details: p.details.trim(),
      category: p.category,
      priority: p.priority,
      priorityBasis: p.priority_basis.trim(),
      status: 'PLANNED',
      dueAt: p.due_at,
      assignedUserId: isOwn ? userId : p.assigned_user_id,
      assignedDepartmentId: p.assigned_department_id,
      createdByUserId: userId,
      createdAt: world.clock.now(),
      outcomeNote: null,
      notDoneReason: null,
    });
    note(world, task.id, 'CREATED', { userId });
    tell(
      world,
      doersOf(world, task).filter((id) => id !== userId),
      'notifTaskAssigned',
    );
    return null;
  },

  set_care_task_status({ p_task, p_status, p_note }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const task = mustSeeTask(caller, world, p_task);
    const text = p_note?.trim() || null;
    const isReasonNeeded = p_status === 'NOT_DONE' || p_status === 'CANCELLED';
    if (isReasonNeeded && (text ?? '').length < shortestText) throw new Refusal('REASON_REQUIRED');
    if (p_status === 'CANCELLED') caller.must(task.createdByUserId === userId);
    const last = tables.careTaskEvents
      .where((event) => event.taskId === p_task && event.action === 'STATUS')
      .at(-1);
    // The first answer was lost on its way.
    if (last?.toStatus === p_status && last.userId === userId && last.note === text) return null;
    const isTaken = p_status === 'IN_PROGRESS' && task.status !== 'PLANNED';
    if (!isOpen(task) || isTaken) throw new Refusal('ALREADY_DECIDED', 409);
    tables.careTasks.update(p_task, {
      status: p_status,
      // Whoever starts what a department was asked for has taken it.
      assignedUserId: p_status === 'IN_PROGRESS' ? userId : task.assignedUserId,
      outcomeNote: p_status === 'DONE' ? text : null,
      notDoneReason: isReasonNeeded ? text : null,
    });
    note(world, p_task, 'STATUS', { userId, toStatus: p_status, note: text });
    const isToldAuthor = (p_status === 'DONE' || p_status === 'NOT_DONE') && task.createdByUserId !== userId;
    if (isToldAuthor) tell(world, [task.createdByUserId], endings[p_status]);
    return null;
  },

  comment_care_task({ p_task, p_note }, caller, _tables, world) {
    mustSeeTask(caller, world, p_task);
    if (p_note.trim() === '') throw new Refusal('EMPTY_MESSAGE');
    note(world, p_task, 'COMMENT', { userId: caller.mustBeSignedIn(), note: p_note });
    return null;
  },

  reassign_care_task({ p_task, p_user, p_due, p_note }, caller, tables, world) {
    const task = mustSeeTask(caller, world, p_task);
    if (!isOpen(task)) throw new Refusal('ALREADY_DECIDED', 409);
    const userId = caller.mustBeSignedIn();
    mustBeColleague(caller, world, p_user);
    tables.careTasks.update(p_task, {
      dueAt: p_due ?? task.dueAt,
      assignedUserId: p_user ?? task.assignedUserId,
    });
    if (p_due) note(world, p_task, 'RESCHEDULED', { userId, note: p_note });
    if (p_user) {
      note(world, p_task, 'REASSIGNED', { userId, note: p_note });
      if (p_user !== userId) tell(world, [p_user], 'notifTaskAssigned');
    }
    return null;
  },
};
