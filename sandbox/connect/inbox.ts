import type { ConversationProcedures, InboxAnswer } from '../../contract/connect/conversations';
import { fullAge } from '../../contract/family';
import { endedCallsOf } from '../calls/call_course';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { plainText } from '../geo/zones/plain_text';
import { mayWriteAfterStay } from '../permissions/after_stay';
import { isClosedFor } from '../permissions/closed_conversation';
import { aboutRepresented } from '../permissions/represented';
import { isIdentityVerified } from '../permissions/verified_identity';
import type { Tables } from '../tables';
import { openConversation } from './conversations';
import { searchEverybody } from './directory';
import { isUnread } from './messages';
import type { Conversation } from './tables';

/** Undefined for who has no account and for who doesn't let others know. */
const isAvailable = (tables: Tables, userId: string | null | undefined): boolean | undefined => {
  if (!userId || !tables.users.get(userId)) return undefined;
  const row = tables.callAvailabilities.get(userId);
  return row ? (row.isAvailable ?? undefined) : true;
};

/** The other one's name doesn't tell which of her children a conversation is about. */
const subjectOf = (tables: Tables, { patientId, subject }: Conversation): string =>
  aboutRepresented(tables, patientId, subject);

function inboxRow(world: World, caller: Caller, conversation: Conversation): InboxAnswer {
  const { tables } = world;
  const userId = caller.mustBeSignedIn();
  const { id, context, status, patientId } = conversation;
  const messages = tables.messages.where((message) => message.conversationId === id);
  const others = tables.conversationMembers.where(
    (member) => member.conversationId === id && member.userId !== userId,
  );
  const other = others.length === 1 ? tables.profiles.get(others[0]?.userId) : undefined;
  const [lastCall] = endedCallsOf(world, id);
  const hasAccess = caller.takesPartIn(id);
  return {
    id,
    context,
    subject: subjectOf(tables, conversation),
    status: isClosedFor(userId, id, world) ? 'CLOSED' : status,
    last_message_at:
      messages
        .map(({ createdAt }) => createdAt)
        .sort()
        .at(-1) ?? null,
    unread: hasAccess ? messages.filter((message) => isUnread(message, userId)).length : 0,
    has_patient: patientId !== null && !caller.actsFor(patientId),
    other_name: other?.fullName ?? null,
    other_photo: other?.photoPath ?? null,
    other_available: isAvailable(tables, other?.id) ?? null,
    last_call: lastCall
      ? { mine: lastCall.callerUserId === userId, status: lastCall.status, type: lastCall.type }
      : null,
  };
}

/** Those to whom one writes about a patient: they themselves, or who acts for them. */
export function sideOf({ tables, clock }: World, patientId: string): string[] {
  const { userId, dateOfBirth } = tables.patients.mustGet(patientId);
  if (userId) return [userId];
  const isChild = clock.ageOf(dateOfBirth) < fullAge;
  const guardians = tables.guardianships
    .where((link) => isChild && link.patientId === patientId && link.status === 'VERIFIED')
    .map(({ guardianUserId }) => guardianUserId);
  if (guardians.length === 0) throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
  return guardians;
}

const openCare = (world: World, patientId: string, subject: string, members: string[]): string =>
  openConversation(world, { context: 'PATIENT_CARE', subject, patientId }, members);

export const conversationProcedures: Implementation<ConversationProcedures> = {
  my_inbox(_params, caller, tables, world) {
    caller.mustBeSignedIn();
    const latest = ({ id, createdAt }: Conversation, row: InboxAnswer) =>
      row.last_message_at ?? createdAt + id;
    return tables.conversations
      .where(({ id }) => caller.hasTakenPartIn(id))
      .map((conversation) => {
        const row = inboxRow(world, caller, conversation);
        return { row, latest: latest(conversation, row) };
      })
      .sort((one, other) => other.latest.localeCompare(one.latest))
      .map(({ row }) => row);
  },

  search_connect({ p_query }, caller, tables) {
    caller.mustBeSignedIn();
    const wanted = plainText(p_query);
    const holds = (text: string) => plainText(text).includes(wanted);
    return tables.conversations
      .where(({ id }) => caller.takesPartIn(id))
      .flatMap((conversation) => {
        const { id } = conversation;
        const subject = subjectOf(tables, conversation);
        const found = tables.messages
          .where(({ conversationId, deletedAt, body }) => conversationId === id && !deletedAt && holds(body))
          .at(-1);
        const names = tables.conversationMembers
          .where((member) => member.conversationId === id && member.userId !== caller.userId)
          .map(({ userId }) => tables.profiles.get(userId)?.fullName ?? '');
        if (!found && !holds(subject) && !names.some(holds)) return [];
        return { conversation_id: id, subject, snippet: found?.body ?? null };
      });
  },

  open_care_conversation({ p_patient, p_subject }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    caller.must(caller.caresFor(p_patient) || mayWriteAfterStay(tables, p_patient, userId));
    return openCare(world, p_patient, p_subject, [userId, ...sideOf(world, p_patient)]);
  },

  start_care_conversation({ p_patient, p_professional, p_subject }, caller, tables, world) {
    caller.mustActFor(p_patient);
    const isInTeam = tables.careRelations.find(
      (relation) =>
        relation.patientId === p_patient && relation.userId === p_professional && !relation.endedAt,
    );
    if (!isInTeam) throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
    // Not with the child's other parent, of whom the one who writes would read nothing there.
    return openCare(world, p_patient, p_subject, [p_professional, caller.mustBeSignedIn()]);
  },

  open_appointment_conversation({ p_appointment }, caller, tables, world) {
    const { patientId, practitionerUserId } = tables.appointments.mustGet(p_appointment);
    caller.must(caller.userId === practitionerUserId || caller.actsFor(patientId));
    const members = [practitionerUserId, ...sideOf(world, patientId)];
    return openConversation(world, { context: 'CONSULTATION', subject: 'Rendez-vous', patientId }, members);
  },

  start_directory_inquiry({ p_kind, p_target, p_subject }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const isPerson = p_kind === 'DOCTOR' || p_kind === 'NURSE';
    const asked = isPerson
      ? tables.professionals.mustGet(p_target).id
      : tables.organisations.mustGet(p_target).ownerUserId;
    if (!asked || asked === userId) throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
    return openConversation(world, { context: 'DIRECTORY_INQUIRY', subject: p_subject }, [userId, asked]);
  },

  my_patients(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const relations = tables.careRelations.where(
      (relation) => relation.userId === userId && !relation.endedAt,
    );
    return [...new Set(relations.map(({ patientId }) => patientId))]
      .filter((patientId) => caller.caresFor(patientId))
      .map((patientId) => tables.patients.mustGet(patientId))
      .sort((one, other) => one.fullName.localeCompare(other.fullName, 'fr'))
      .map(({ id, fullName, dateOfBirth }) => ({
        patient_id: id,
        label: fullName,
        birth_year: Number(dateOfBirth.slice(0, 4)),
        provisional: !isIdentityVerified(tables, id),
      }));
  },

  directory_search(asked, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return searchEverybody(tables, asked)
      .filter((entry) => entry.target_id !== userId)
      .slice(asked.p_offset, asked.p_offset + asked.p_limit);
  },

  call_availability({ p_ids }, caller, tables) {
    caller.mustBeSignedIn();
    return Object.fromEntries(
      p_ids.flatMap((id) => {
        const known = isAvailable(tables, tables.patients.get(id)?.userId ?? id);
        return known === undefined ? [] : [[id, known]];
      }),
    );
  },

  my_call_availability: (_params, caller, tables) =>
    tables.callAvailabilities.get(caller.mustBeSignedIn())?.isAvailable ?? null,

  set_call_availability({ p_available }, caller, { callAvailabilities }) {
    const id = caller.mustBeSignedIn();
    if (callAvailabilities.get(id)) callAvailabilities.update(id, { isAvailable: p_available });
    else callAvailabilities.insert({ id, isAvailable: p_available });
    return null;
  },
};
