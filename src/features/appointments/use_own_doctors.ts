import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { childCareOverviewProvider } from '../family/family';

/**
 * Says of a doctor whether she follows the patient already: she is offered first. Nothing until that is known; what
 * comes very late no longer moves a list that somebody reads. Of a child's doctors only the names are known.
 */
export function useOwnDoctors(patientId: string | null, isForChild: boolean) {
  const own = useQuery({ ...myCareDoctorsProvider, enabled: !isForChild });
  const ofChild = useQuery({ ...childCareOverviewProvider(patientId ?? ''), enabled: isForChild });
  const isComing = useBriefWait((isForChild ? ofChild : own).isPending);
  const [known, setKnown] = useState<readonly (string | null)[]>();
  if (!isComing && !known) {
    const names = ofChild.data?.team?.map(({ name }) => name);
    setKnown((isForChild ? names : own.data?.map(({ memberUserId }) => memberUserId)) ?? []);
  }
  return (
    known &&
    (({ user_id, name }: { user_id: string; name: string | null }) =>
      known.includes(isForChild ? name : user_id))
  );
}
