import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { isOpenTask } from '../../../../contract/workspace/tasks';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { taskBoardProvider } from './care_tasks';

interface StillToDoProps {
  patientId: string;
  /** Whom it is about, where that isn't plain. */
  name?: string | null;
}

/** What nobody has done yet for a patient who is about to leave. */
export function StillToDo({ patientId, name }: StillToDoProps) {
  const pickLocalized = usePickLocalized();
  const { data = [] } = useQuery(taskBoardProvider({ p_scope: 'PATIENT', p_patient: patientId }));
  const titles = data.filter(({ status }) => isOpenTask(status)).map(({ title }) => title);
  if (titles.length === 0) return null;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {name && `${name}. `}
      {labelled(pickLocalized, ['Encore à faire', 'Still to do'], titles.join(', '))}
    </InfoNote>
  );
}
