import type { FollowKind, FollowStatus } from '../../contract/care_team';
import { Table } from '../engine/table';

/** A patient's question to a doctor whether to follow them; accepted, it becomes a care relation. */
export interface FollowRequest {
  id: string;
  patientId: string;
  doctorUserId: string;
  kind: FollowKind;
  status: FollowStatus;
  message: string | null;
  /** The professional who has sent the patient; none when the patient asks by herself. */
  referredByUserId: string | null;
  /** What the doctor answered. */
  reason: string | null;
  createdAt: string;
}

/** A general doctor near a patient's address, whom the patient takes or doesn't. */
export interface GeneralDoctorProposal {
  id: string;
  patientId: string;
  doctorUserId: string;
  status: 'PROPOSED' | 'ACCEPTED' | 'DECLINED';
}

export const createCareTeamTables = () => ({
  followRequests: new Table<FollowRequest>(),
  generalDoctorProposals: new Table<GeneralDoctorProposal>(),
});
