import { useQueryClient } from '@tanstack/react-query';
import IcRoundAddTask from '~icons/ic/round-add-task';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { taskBoardProvider } from './care_tasks';
import { openCareTaskForm, type TaskPatient } from './open_care_task_form';
import { TaskList } from './task_list';

/** What has to be done for one patient. */
export function PatientTasksTab(patient: TaskPatient) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const scope = { p_scope: 'PATIENT', p_patient: patient.patientId } as const;
  return (
    <PageBody wide onRefresh={() => holders.refetchQueries(taskBoardProvider(scope))}>
      <TaskList
        scope={scope}
        empty={pickLocalized('Aucune tâche pour ce patient.', 'No task for this patient.')}
      />
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Planifier un soin', 'Plan a care task')}
          icon={<IcRoundAddTask />}
          onPress={() => openCareTaskForm(patient)}
        />
      </BottomBar>
    </PageBody>
  );
}
