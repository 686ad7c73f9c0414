import { useQuery } from '@tanstack/react-query';
import type { AuthorisedPatient } from '../../core/account/authorised_patients';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { patientActions } from './patient_actions';
import { isChild } from './patient_facts';

const mostNear = 3;

/**
 * What the professional can do for a patient: what is nearest to her profession and the patient's age, and the rest.
 * While the workspace loads, and when it couldn't be read, nobody is offered what only prescribers may do.
 */
export function useOfferedActions(patient: AuthorisedPatient | undefined) {
  const access = useQuery(workspaceAccessProvider);
  const self = useQuery(homeSummaryProvider);
  const canPrescribe = access.data?.canPrescribe === true;
  const opening = {
    profession: self.data?.accountKind ?? '',
    isChild: patient !== undefined && isChild(patient),
  };
  const offered = patientActions.filter(({ forPrescribers }) => canPrescribe || !forPrescribers);
  const near = offered.filter(({ isNear }) => isNear?.(opening)).slice(0, mostNear);
  return {
    canPrescribe,
    near,
    further: offered.filter((action) => !near.includes(action)),
    isSettled: !access.isPending && !self.isPending,
  };
}
