import type { NewCareTask } from '../../../../contract/workspace/tasks';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';

export interface TaskPatient {
  patientId: string;
  label: string;
}

/** What is proposed where the task follows from something else. */
export type TaskProposal = Pick<NewCareTask, 'title' | 'category'>;

const careTaskForm = lazyForm(async () => (await import('./care_task_form')).CareTaskForm);

/** Plans a task, for a patient or for none; whether one was created. */
export const openCareTaskForm = async (patient?: TaskPatient, proposal?: TaskProposal): Promise<boolean> =>
  (await pushView<boolean>(careTaskForm({ patient, proposal }), 'sheet')) === true;
