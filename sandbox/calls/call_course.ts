import { type CallOutcome, type CallType, longestAbsence, ringingTime } from '../../contract/calls';
import { isLive } from '../engine/auth/sessions';
import type { World } from '../engine/world';
import { pushIncomingCall, pushMissedCall } from '../push/pushes';
import type { Tables } from '../tables';
import type { Call, CallParticipant } from './tables';

/** How long the two may take to find each other in the call's room. */
const longestJoining = 30;

const secondsSince = (instant: string, { clock }: World): number =>
  (Date.parse(clock.now()) - Date.parse(instant)) / 1000;

export const elapsedSeconds = ({ startedAt }: Call, world: World): number => secondsSince(startedAt, world);

export const isRunning = ({ status }: Call): boolean => status === 'RINGING' || status === 'ACCEPTED';

export const participantsOf = ({ callParticipants }: Tables, callId: string): Readonly<CallParticipant>[] =>
  callParticipants.where((participant) => participant.callId === callId);

/** The call that somebody is in, or that rings for her. */
const runningCallOf = (tables: Tables, userId: string): Readonly<Call> | undefined =>
  tables.calls.find(
    (call) =>
      isRunning(call) &&
      participantsOf(tables, call.id).some(
        (participant) => participant.userId === userId && participant.response !== 'DECLINED',
      ),
  );

interface Placed {
  conversationId: string;
  callerUserId: string;
  calleeUserId: string;
  type: CallType;
  clientCallId?: string;
}

/** Lets the other phone ring, unless somebody is already talking on it. */
export function placeCall(world: World, { calleeUserId, clientCallId, ...placed }: Placed): Readonly<Call> {
  const { tables, clock } = world;
  const { callerUserId } = placed;
  // Whoever calls again has left the call that she was in, maybe with an empty battery.
  const left = runningCallOf(tables, callerUserId);
  if (left?.callerUserId === callerUserId || left?.status === 'ACCEPTED') endCall(world, left, callerUserId);

  const startedAt = clock.now();
  const isBusy = runningCallOf(tables, calleeUserId) !== undefined;
  const call = tables.calls.insert({
    ...placed,
    status: 'RINGING',
    clientCallId: clientCallId ?? null,
    startedAt,
    acceptedAt: null,
    seconds: null,
    endReason: null,
  });
  for (const userId of [callerUserId, calleeUserId]) {
    tables.callParticipants.insert({
      callId: call.id,
      userId,
      role: userId === callerUserId ? 'CALLER' : 'CALLEE',
      response: null,
      answeredInSession: null,
      rangAt: null,
      joinedAt: null,
      seenAt: startedAt,
    });
  }
  if (isBusy) finishCall(world, call, 'BUSY');
  else tell(world, call, calleeUserId, 'CALL_INCOMING');
  return tables.calls.get(call.id) ?? call;
}

function tell(world: World, call: Call, userId: string, category: 'CALL_INCOMING' | 'CALL_MISSED'): void {
  if (category === 'CALL_INCOMING') pushIncomingCall(world, userId, call);
  else pushMissedCall(world, userId, call);
  world.notify(userId, {
    category,
    titleKey: category === 'CALL_INCOMING' ? 'notifCallIncoming' : 'notifCallMissed',
    priority: 'urgent',
    payload: {
      call_id: call.id,
      call_type: call.type,
      caller_name: world.tables.profiles.get(call.callerUserId)?.fullName ?? '',
      conversation_id: call.conversationId,
    },
  });
}

/** Nobody has to be told any more that it rings. */
export function markIncomingRead({ tables, clock }: World, callId: string): void {
  const lines = tables.notifications.where(
    ({ category, readAt, payload }) => category === 'CALL_INCOMING' && !readAt && payload.call_id === callId,
  );
  for (const { id } of lines) tables.notifications.update(id, { readAt: clock.now() });
}

export function finishCall(
  world: World,
  { id, acceptedAt }: Call,
  status: CallOutcome,
  endReason: Call['endReason'] = null,
): void {
  const seconds = status === 'ENDED' && acceptedAt ? Math.floor(secondsSince(acceptedAt, world)) : null;
  const call = world.tables.calls.update(id, { status, seconds, endReason });
  markIncomingRead(world, id);
  if (status !== 'MISSED' && status !== 'BUSY') return;
  for (const { userId, role } of participantsOf(world.tables, id)) {
    if (role === 'CALLEE') tell(world, call, userId, 'CALL_MISSED');
  }
}

/** One of the two hangs up, or gives up. */
export function endCall(world: World, call: Call, userId: string): void {
  if (call.status === 'ACCEPTED') finishCall(world, call, 'ENDED');
  else if (call.status === 'RINGING') {
    finishCall(world, call, 'MISSED', userId === call.callerUserId ? 'CALLER_CANCELLED' : null);
  }
}

/** How far the call has got with whoever is called; nothing as long as nobody knows. */
export function reachOf(world: World, { status }: Call, callee: CallParticipant): string | null {
  const { sessions } = world.tables;
  if (status === 'BUSY' || callee.response) return callee.response ?? 'BUSY';
  if (callee.rangAt) return 'RINGING';
  const isSignedIn = sessions.find(
    (session) => session.userId === callee.userId && isLive(world.tables, session),
  );
  return isSignedIn ? null : 'UNREACHABLE';
}

/** What has become of a call that nobody has ended: it was missed, it failed, or somebody is gone. */
function outcomeByTime(world: World, call: Call): CallOutcome | null {
  if (call.status === 'RINGING') return elapsedSeconds(call, world) > ringingTime / 1000 ? 'MISSED' : null;
  const participants = participantsOf(world.tables, call.id);
  const sinceAccepted = secondsSince(call.acceptedAt ?? call.startedAt, world);
  if (sinceAccepted > longestJoining && participants.some(({ joinedAt }) => !joinedAt)) return 'FAILED';
  return participants.some(({ seenAt }) => secondsSince(seenAt, world) > longestAbsence / 1000)
    ? 'ENDED'
    : null;
}

/** Ends what time has ended; to be run before anybody looks at calls. */
export function settleCalls(world: World): void {
  for (const call of world.tables.calls.where(isRunning)) {
    const outcome = outcomeByTime(world, call);
    if (outcome) finishCall(world, call, outcome);
  }
}

/** The newest first. */
export function endedCallsOf(world: World, conversationId: string): Readonly<Call>[] {
  settleCalls(world);
  return world.tables.calls
    .where((call) => call.conversationId === conversationId && !isRunning(call))
    .sort((one, other) => other.startedAt.localeCompare(one.startedAt));
}
