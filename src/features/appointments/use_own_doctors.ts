import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { myFollowRequestsProvider } from '../care_team/follow_requests';
import { childCareOverviewProvider } from '../family/family';

/**
 * Says of a doctor whether she follows the patient already, or has just been asked to: she is offered first. Nothing
 * until that is known; what comes very late no longer moves a list that somebody reads. Of a child's doctors, and of
 * those who have been asked, only the names are known.
 */
export function useOwnDoctors(patientId: string | null, isForChild: boolean) {
  const own = useQuery({ ...myCareDoctorsProvider, enabled: !isForChild });
  const ofChild = useQuery({ ...childCareOverviewProvider(patientId ?? ''), enabled: isForChild });
  // Whoever comes from asking has it; nobody waits for it here.
  const asked = useQuery({ ...myFollowRequestsProvider, enabled: false });
  const isComing = useBriefWait((isForChild ? ofChild : own).isPending);
  const [known, setKnown] = useState<readonly (string | null)[]>();
  if (!isComing && !known) {
    const waiting = asked.data?.filter(({ status }) => status === 'PENDING') ?? [];
    setKnown(
      isForChild
        ? (ofChild.data?.team?.map(({ name }) => name) ?? [])
        : [
            ...(own.data?.map(({ memberUserId }) => memberUserId) ?? []),
            ...waiting.map(({ doctor_name }) => doctor_name),
          ],
    );
  }
  return (
    known &&
    (({ user_id, name }: { user_id: string; name: string | null }) =>
      known.includes(user_id) || known.includes(name))
  );
}
