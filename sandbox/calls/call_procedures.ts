import type { CallProcedures, CallRequests, CallTables, StartedCall } from '../../contract/calls';
import { placeInRoom } from '../call_service/place_in_room';
import type { Caller } from '../engine/caller';
import type { Implementation, Requests, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { isClosedFor } from '../permissions/closed_conversation';
import type { Row, Tables } from '../tables';
import {
  elapsedSeconds,
  endCall,
  finishCall,
  isRunning,
  markIncomingRead,
  participantsOf,
  placeCall,
  reachOf,
  settleCalls,
} from './call_course';
import type { Call, CallParticipant } from './tables';

/** Nobody shows herself to a counter. */
const withoutVideo: Row<'conversations'>['context'][] = ['PHARMACY', 'INSURANCE', 'SUPPORT'];

/** So often it is noted that a phone still asks how the call goes, in milliseconds. */
const notedEvery = 10_000;

const refused = (reason: string): StartedCall => ({
  available: false,
  call_id: null,
  status: null,
  reason,
  simulated: false,
});

const isOn = (tables: Tables, setting: 'hasProvider' | 'asksSecondFactor'): boolean =>
  tables.callSettings.get('calls')?.[setting] ?? setting === 'hasProvider';

/** The call as it stands now, and the caller's own part in it. */
function mustTakePart(world: World, caller: Caller, id: string): { call: Call; own: CallParticipant } {
  settleCalls(world);
  const userId = caller.mustBeSignedIn();
  const call = world.tables.calls.get(id);
  const own = participantsOf(world.tables, id).find((participant) => participant.userId === userId);
  if (!call || !own) throw new Refusal('CALL_NOT_FOUND', 403);
  return { call, own };
}

/** Whether somebody answers only after a sign-in with her second factor. */
export const needsSecondFactor = (tables: Tables, userId: string | null): boolean =>
  isOn(tables, 'asksSecondFactor') && tables.professionals.get(userId) !== undefined;

/** Her phone says that it rings, or the notification on it does. */
export function noteRinging({ tables, clock }: World, callId: string, userId: string): void {
  for (const { id, ...participant } of participantsOf(tables, callId)) {
    const isCalled = participant.userId === userId && participant.role === 'CALLEE';
    if (isCalled && !participant.rangAt) tables.callParticipants.update(id, { rangAt: clock.now() });
  }
}

export const callProcedures: Implementation<CallProcedures> = {
  start_call({ p_conv, p_type, p_client_call_id }, caller, tables, world) {
    caller.must(caller.takesPartIn(p_conv));
    const callerUserId = caller.mustBeSignedIn();
    const conversation = tables.conversations.mustGet(p_conv);
    if (isClosedFor(callerUserId, p_conv, world)) throw new Refusal('CONVERSATION_CLOSED');
    settleCalls(world);
    const placed = (call: Call): StartedCall => ({
      available: true,
      call_id: call.id,
      status: call.status,
      reason: null,
      simulated: false,
    });
    const earlier = tables.calls.find(
      (call) => call.callerUserId === callerUserId && call.clientCallId === p_client_call_id,
    );
    if (earlier) return placed(earlier);

    if (!isOn(tables, 'hasProvider')) return refused('CALL_PROVIDER_NOT_CONFIGURED');
    const [other, ...more] = tables.conversationMembers.where(
      (member) => member.conversationId === p_conv && member.userId !== callerUserId && !member.leftAt,
    );
    if (more.length > 0) return refused('GROUP_CALLS_NOT_YET_AVAILABLE');
    if (!other || tables.callAvailabilities.get(other.userId)?.isAvailable === false) {
      return refused('CALLS_NOT_ACCEPTED_BY_RECIPIENT');
    }
    if (p_type === 'VIDEO' && withoutVideo.includes(conversation.context)) {
      return refused('VIDEO_NOT_ALLOWED_FOR_CONTEXT');
    }
    const call = {
      conversationId: p_conv,
      callerUserId,
      calleeUserId: other.userId,
      type: p_type,
      clientCallId: p_client_call_id,
    };
    return placed(placeCall(world, call));
  },

  call_progress({ p_call }, caller, tables, world) {
    const { call, own } = mustTakePart(world, caller, p_call);
    const now = world.clock.now();
    if (Date.parse(now) - Date.parse(own.seenAt) > notedEvery) {
      tables.callParticipants.update(own.id, { seenAt: now });
    }
    return {
      status: call.status,
      callees: participantsOf(tables, p_call)
        .filter(({ role }) => role === 'CALLEE')
        .map((callee) => ({
          reach: reachOf(world, call, callee),
          name: tables.profiles.get(callee.userId)?.fullName ?? null,
        })),
      elapsed: elapsedSeconds(call, world),
      end_reason: call.endReason,
    };
  },

  call_details({ p_call }, caller, tables, world) {
    mustTakePart(world, caller, p_call);
    const other = participantsOf(tables, p_call).find(({ userId }) => userId !== caller.userId);
    const profile = tables.profiles.get(other?.userId);
    return { other_name: profile?.fullName ?? null, other_photo: profile?.photoPath ?? null };
  },

  call_ringing({ p_call }, caller, _tables, world) {
    const { own } = mustTakePart(world, caller, p_call);
    noteRinging(world, p_call, own.userId);
    return null;
  },

  respond_call({ p_call, p_accept }, caller, tables, world) {
    const { call, own } = mustTakePart(world, caller, p_call);
    if (own.role !== 'CALLEE') throw new Refusal('NOT_CALL_RECIPIENT');
    // The first answer may have got lost on its way back.
    const response = p_accept ? 'ACCEPTED' : 'DECLINED';
    if (own.response === response && own.answeredInSession === caller.sessionId) return null;
    if (call.status !== 'RINGING') throw new Refusal('CALL_NOT_FOUND');
    if (p_accept && !caller.hasSecondFactor && needsSecondFactor(tables, caller.userId)) {
      throw new Refusal('MFA_REQUIRED');
    }
    const now = world.clock.now();
    const answeredInSession = caller.sessionId;
    tables.callParticipants.update(own.id, { response, answeredInSession, seenAt: now });
    if (!p_accept) {
      finishCall(world, call, 'DECLINED');
      return null;
    }
    tables.calls.update(p_call, { status: 'ACCEPTED', acceptedAt: now });
    markIncomingRead(world, p_call);
    return null;
  },

  end_call({ p_call }, caller, _tables, world) {
    const { call, own } = mustTakePart(world, caller, p_call);
    const isAnsweredElsewhere = own.answeredInSession && own.answeredInSession !== caller.sessionId;
    if (!isAnsweredElsewhere) endCall(world, call, own.userId);
    return null;
  },
};

export const callRequests: Requests<CallRequests> = {
  'POST /calls/{id}/join': ({ parts: { id } }, caller, tables, world) => {
    const { call, own } = mustTakePart(world, caller, id);
    if (!isOn(tables, 'hasProvider')) throw new Refusal('CALL_PROVIDER_NOT_CONFIGURED', 503);
    const isReady = own.role === 'CALLER' || own.response === 'ACCEPTED';
    if (!isReady || !isRunning(call)) throw new Refusal('NOT_ALLOWED');
    tables.callParticipants.update(own.id, { joinedAt: own.joinedAt ?? world.clock.now() });
    const name = tables.profiles.get(own.userId)?.fullName ?? '';
    return placeInRoom(world, { room: `call-${id}`, userId: own.userId, name });
  },
};

export const callViews: Views<CallTables> = {
  call_participants(caller, tables, world) {
    settleCalls(world);
    return tables.callParticipants
      .where(({ userId }) => userId === caller.userId)
      .flatMap(({ callId, userId, role, response }) => {
        const call = tables.calls.get(callId);
        if (!call) return [];
        const { status, type, startedAt } = call;
        const calls = () => ({ status, call_type: type, created_at: startedAt });
        return { call_id: callId, user_id: userId, role, response, calls };
      });
  },
};
