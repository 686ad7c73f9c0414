import type { Decision } from '../engine/implementation';
import { answerFollowRequest } from './follow_requests';

const waiting: Decision['subjects'] = ({ followRequests, profiles, patients }) =>
  followRequests
    .where(({ status }) => status === 'PENDING')
    .map(({ id, doctorUserId, patientId }) => ({
      id,
      label: `${profiles.get(doctorUserId)?.fullName}: ${patients.get(patientId)?.fullName}`,
    }));

/** What doctors answer to those who ask them to follow somebody. */
export const careTeamDecisions: Record<string, Decision> = {
  accept_follow: {
    title: 'Accept, as the doctor, to follow a patient',
    subjects: waiting,
    fields: { message: 'Message' },
    decide: (id, world, { message }) =>
      answerFollowRequest(world, world.tables.followRequests.mustGet(id), true, message || null),
  },
  decline_follow: {
    title: 'Decline, as the doctor, to follow a patient',
    subjects: waiting,
    fields: { reason: 'Reason' },
    decide: (id, world, { reason = '' }) =>
      answerFollowRequest(world, world.tables.followRequests.mustGet(id), false, reason),
  },
};
