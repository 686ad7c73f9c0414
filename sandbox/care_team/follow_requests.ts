import { type FollowKind, shortestMission } from '../../contract/care_team';
import { shortestNote } from '../../contract/written_texts';
import { mayWork } from '../engine/at_work';
import { isLetIn } from '../engine/caller';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import type { CareRelation } from '../permissions/tables';
import type { Tables } from '../tables';
import type { FollowRequest } from './tables';

const roles: Record<FollowKind, CareRelation['role']> = {
  GENERAL: 'GENERAL_DOCTOR',
  PRIVATE: 'PRIVATE_DOCTOR',
  SPECIALIST: 'SPECIALIST',
  CONSULTANT: 'SPECIALIST',
};

export const isFollowedBy = ({ careRelations }: Tables, patientId: string, userId: string): boolean =>
  careRelations.find((each) => each.patientId === patientId && each.userId === userId && !each.endedAt) !==
  undefined;

/** Lets a doctor into the patient's record. */
export function startFollowing(world: World, patientId: string, userId: string, kind: FollowKind): void {
  if (isLetIn(world.tables, world.clock, userId, patientId)) return;
  letIntoRecord(world, { patientId, userId, role: roles[kind], since: world.clock.now() });
}

/** Asks a doctor to follow a patient, as long as nothing of the kind exists yet. */
export function askToFollow(
  world: World,
  asked: Pick<FollowRequest, 'patientId' | 'doctorUserId' | 'kind' | 'message'>,
  referredByUserId: string | null = null,
): void {
  const { tables, clock } = world;
  const { patientId, doctorUserId, kind, message } = asked;
  const doctor = tables.professionals.mustGet(doctorUserId);
  const isOneself = tables.patients.get(patientId)?.userId === doctorUserId;
  if (doctor.profession !== 'DOCTOR' || !mayWork(tables, doctorUserId) || isOneself) {
    throw new Refusal('FORBIDDEN');
  }
  const needsMission = kind === 'SPECIALIST' || kind === 'CONSULTANT';
  if (needsMission && (message ?? '').length < shortestMission) throw new Refusal('REASON_REQUIRED');
  const isWaiting = tables.followRequests.find(
    (each) => each.patientId === patientId && each.doctorUserId === doctorUserId && each.status === 'PENDING',
  );
  if (isWaiting) throw new Refusal('ALREADY_EXISTS', 409);
  if (isLetIn(tables, clock, doctorUserId, patientId)) throw new Refusal('ALREADY_LINKED', 409);
  const createdAt = clock.now();
  tables.followRequests.insert({ ...asked, referredByUserId, status: 'PENDING', reason: null, createdAt });
  const titleKey = referredByUserId ? 'notifReferralReceived' : 'notifFollowRequest';
  world.notify(doctorUserId, { category: 'FOLLOW_REQUEST', titleKey });
}

/** What the doctor says to a request, and whoever acts for the patient is told. */
export function answerFollowRequest(
  world: World,
  request: Readonly<FollowRequest>,
  isAccepted: boolean,
  reason: string | null,
): void {
  const { tables } = world;
  const { id, patientId, doctorUserId, kind, referredByUserId } = request;
  if (!isAccepted && (reason ?? '').length < shortestNote) throw new Refusal('REASON_REQUIRED');
  tables.followRequests.update(id, { status: isAccepted ? 'ACCEPTED' : 'DECLINED', reason });
  // A private doctor begins once she is paid.
  const isToBePaid = kind === 'PRIVATE';
  if (isAccepted && !isToBePaid) startFollowing(world, patientId, doctorUserId, kind);
  const acceptedKey = isToBePaid ? 'notifPrivateDoctorPay' : 'notifFollowAccepted';
  const titleKey = isAccepted ? acceptedKey : 'notifFollowDeclined';
  const news = { category: 'FOLLOW_REQUEST_ANSWERED', titleKey } as const;
  world.notifySideOf(patientId, news);
  // Whoever has sent her there looks for somebody else.
  if (!isAccepted && referredByUserId && isFollowedBy(tables, patientId, referredByUserId)) {
    world.notifyOf(patientId, referredByUserId, news);
  }
}

/** How an accepted follow by a private doctor stands; nothing for any other request. */
export function privateStatusOf(
  { id, kind, status }: FollowRequest,
  { tables, clock }: World,
): string | null {
  if (kind !== 'PRIVATE' || status !== 'ACCEPTED') return null;
  const paidUntil = tables.subscriptions.find(({ followRequestId }) => followRequestId === id)?.paidUntil;
  if (!paidUntil) return 'AWAITING_PAYMENT';
  return paidUntil > clock.now() ? 'ACTIVE' : 'PAYMENT_LAPSED';
}
