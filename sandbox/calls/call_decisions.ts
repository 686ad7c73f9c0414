import type { Decision } from '../engine/implementation';
import { finishCall, isRunning, participantsOf, placeCall } from './call_course';
import type { CallSettings } from './tables';

const nothingSwitched: CallSettings = { id: 'calls', hasProvider: true, asksSecondFactor: false };

/** One of the operator's switches, which is taken back in the same place. */
const flip = (
  title: string,
  setting: 'hasProvider' | 'asksSecondFactor',
  on: string,
  off: string,
): Decision => ({
  title,
  subjects: ({ callSettings }) => [
    { id: 'calls', label: (callSettings.get('calls') ?? nothingSwitched)[setting] ? off : on },
  ],
  decide(_id, { tables: { callSettings } }) {
    const row = callSettings.get('calls') ?? callSettings.insert(nothingSwitched);
    callSettings.update(row.id, { [setting]: !row[setting] });
  },
});

export const callDecisions: Record<string, Decision> = {
  switch_call_service: flip('Switch the call service', 'hasProvider', 'On again', 'Off: not configured'),
  switch_call_second_factor: flip(
    'Ask professionals for their second factor when they answer',
    'asksSecondFactor',
    'Ask',
    'No longer ask',
  ),
  place_call: {
    title: 'Let somebody call the other one in a conversation',
    subjects: ({ conversations, conversationMembers, profiles }) =>
      conversations
        .where(({ status }) => status === 'OPEN')
        .flatMap(({ id, subject }) => {
          const members = conversationMembers.where(
            (member) => member.conversationId === id && !member.leftAt,
          );
          if (members.length !== 2) return [];
          return members.map((member) => ({
            id: member.id,
            label: `${profiles.get(member.userId)?.fullName ?? member.userId}: ${subject}`,
          }));
        }),
    fields: { type: 'VIDEO or AUDIO' },
    decide(id, world, { type }) {
      const { conversationId, userId: callerUserId } = world.tables.conversationMembers.mustGet(id);
      const callee = world.tables.conversationMembers.find(
        (member) => member.conversationId === conversationId && member.userId !== callerUserId,
      );
      if (!callee) return;
      const calleeUserId = callee.userId;
      placeCall(world, {
        conversationId,
        callerUserId,
        calleeUserId,
        type: type === 'VIDEO' ? 'VIDEO' : 'AUDIO',
      });
    },
  },
  empty_call_rooms: {
    title: 'Put everybody out of the rooms of calls',
    subjects: () => [
      { id: 'SERVER_SHUTDOWN', label: 'The call server stops' },
      { id: 'ROOM_DELETED', label: 'The rooms are deleted' },
      { id: 'PARTICIPANT_REMOVED', label: 'Each person is removed' },
    ],
    decide: (reason, world) => world.emptyCallRooms(reason),
  },
  fail_call: {
    title: 'Let a call fail',
    subjects: (tables) =>
      tables.calls.where(isRunning).map(({ id }) => ({
        id,
        label: participantsOf(tables, id)
          .map(({ userId }) => tables.profiles.get(userId)?.fullName ?? userId)
          .join(' – '),
      })),
    decide(id, world) {
      finishCall(world, world.tables.calls.mustGet(id), 'FAILED');
    },
  },
};
