import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';

export interface TaskPatient {
  patientId: string;
  label: string;
}

const careTaskForm = lazyPage(async () => (await import('./care_task_form')).CareTaskForm);

/** Plans a task, for a patient or for none; whether one was created. */
export const openCareTaskForm = async (patient?: TaskPatient): Promise<boolean> =>
  (await pushView<boolean>(careTaskForm({ patient }), 'sheet')) === true;
