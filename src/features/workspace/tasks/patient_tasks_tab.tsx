import IcRoundAddTask from '~icons/ic/round-add-task';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { openCareTaskForm, type TaskPatient } from './care_task_form';
import { TaskList } from './task_list';

/** What has to be done for one patient. */
export function PatientTasksTab(patient: TaskPatient) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <PrimaryButton
        label={pickLocalized('Planifier un soin', 'Plan a care task')}
        icon={<IcRoundAddTask />}
        onPress={() => openCareTaskForm(patient)}
      />
      <TaskList
        scope={{ p_scope: 'PATIENT', p_patient: patient.patientId }}
        empty={pickLocalized('Aucune tâche pour ce patient.', 'No task for this patient.')}
      />
    </>
  );
}
