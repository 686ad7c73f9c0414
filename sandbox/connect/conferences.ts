import {
  type ConferenceConsentStatus,
  type ConferenceProcedures,
  longestPurpose,
  longestSubject,
  longestSummary,
} from '../../contract/connect/conferences';
import { shortestNote } from '../../contract/written_texts';
import { type Caller, isLetIn } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { whenRefused } from '../engine/table';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import { presentedRecord } from './conferences_record';
import { addConversation, addMessage } from './conversations';
import { sideOf } from './inbox';
import { isUnread } from './messages';
import type { CaseConference, ConferenceConsent } from './tables';

const isClosed = ({ conversations }: Tables, conferenceId: string): boolean =>
  conversations.get(conferenceId)?.status === 'CLOSED';

const isParticipant = (caller: Caller, conferenceId: string): boolean =>
  caller.isVerifiedProfessional() && caller.takesPartIn(conferenceId);

function mustTakePart(caller: Caller, tables: Tables, conferenceId: string): Readonly<CaseConference> {
  caller.must(isParticipant(caller, conferenceId));
  return tables.caseConferences.mustGet(conferenceId);
}

function mustBeOpen(tables: Tables, conferenceId: string): void {
  if (isClosed(tables, conferenceId)) throw new Refusal('CONVERSATION_CLOSED');
}

const participantsOf = ({ conversationMembers, profiles }: Tables, conferenceId: string) =>
  conversationMembers
    .where(({ conversationId, leftAt }) => conversationId === conferenceId && !leftAt)
    .map(({ userId }) => profiles.get(userId));

const consentsOf = ({ conferenceConsents }: Tables, conferenceId: string) =>
  conferenceConsents.where((consent) => consent.conferenceId === conferenceId);

const askPatient = (world: World, patientId: string): void =>
  world.notifySideOf(patientId, { category: 'CONFERENCE_CONSENT', titleKey: 'notifConferenceConsent' });

/** Doctors and nurses who aren't there yet; whoever has agreed for the others is asked again. */
function invite(world: World, conferenceId: string, invitees: string[]): void {
  const { tables, clock } = world;
  const { conversationMembers, professionals } = tables;
  let hasGrown = false;
  for (const userId of new Set(invitees)) {
    const member = conversationMembers.find(
      (each) => each.conversationId === conferenceId && each.userId === userId,
    );
    if (member && !member.leftAt) continue;
    const { status, profession } = professionals.mustGet(userId);
    if (status !== 'VERIFIED' || !['DOCTOR', 'NURSE'].includes(profession)) {
      throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
    }
    const joined = { joinedAt: clock.now(), leftAt: null };
    if (member) conversationMembers.update(member.id, joined);
    else conversationMembers.insert({ conversationId: conferenceId, userId, ...joined });
    world.notify(userId, { category: 'CASE_CONFERENCE_INVITE', titleKey: 'notifCaseConferenceInvite' });
    hasGrown = true;
  }
  if (!hasGrown) return;
  // A patient agrees to those whose names she has read.
  for (const { id, status, patientId } of consentsOf(tables, conferenceId)) {
    if (status !== 'ACCEPTED') continue;
    tables.conferenceConsents.update(id, { status: 'PENDING' });
    askPatient(world, patientId);
  }
}

/** What an answer is worth now: nobody presents a record that he may no longer see himself. */
function statusOf({ tables, clock }: World, consent: Readonly<ConferenceConsent>): ConferenceConsentStatus {
  const { status, conferenceId, patientId, requestedByUserId } = consent;
  if (status === 'DECLINED' || status === 'WITHDRAWN') return status;
  if (isClosed(tables, conferenceId)) return 'ENDED';
  return isLetIn(tables, clock, requestedByUserId, patientId) ? status : 'WITHDRAWN';
}

/** A page that stays open is read again and again, which is one look. */
const oneLook = { minutes: -10 };

function logLook(
  world: World,
  caller: Caller,
  { id, patientId, purpose }: ConferenceConsent,
  refused: boolean,
) {
  const since = world.clock.now(oneLook);
  const last = world.tables.recordAccesses
    .where(({ itemId, userId }) => itemId === id && userId === caller.userId)
    .at(-1);
  if (last && last.at > since && last.refused === refused) return;
  logAccess(world, caller, { patientId, itemId: id, action: 'CONFERENCE_RECORD_READ', purpose, refused });
}

export const conferenceProcedures: Implementation<ConferenceProcedures> = {
  create_case_conference(asked, caller, tables, world) {
    const ownerUserId = caller.mustBeSignedIn();
    caller.must(caller.isVerifiedProfessional());
    const subject = asked.p_title.trim();
    caller.must(subject.length >= shortestNote && subject.length <= longestSubject);
    const id = addConversation(world, { context: 'CARE_TEAM', subject }, [ownerUserId]);
    tables.caseConferences.insert({
      id,
      ownerUserId,
      description: asked.p_description.trim().slice(0, longestSummary),
      scheduledAt: asked.p_scheduled_at,
    });
    invite(world, id, asked.p_invitees);
    if (participantsOf(tables, id).length < 2) throw new Refusal('PARTICIPANT_NOT_ELIGIBLE');
    return id;
  },

  my_case_conferences(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return tables.caseConferences
      .where(({ id }) => isParticipant(caller, id))
      .map(({ id, ownerUserId, description, scheduledAt }) => ({
        conversation_id: id,
        title: tables.conversations.mustGet(id).subject,
        description: description || null,
        scheduled_at: scheduledAt,
        unread: tables.messages.where((message) => message.conversationId === id && isUnread(message, userId))
          .length,
        closed: isClosed(tables, id),
        mine: ownerUserId === userId,
        participants: participantsOf(tables, id).map((profile) => ({
          name: profile?.fullName ?? null,
          photo: profile?.photoPath ?? null,
        })),
      }))
      .reverse()
      .sort((one, other) => Number(one.closed) - Number(other.closed));
  },

  invite_to_case_conference({ p_conv, p_invitees }, caller, tables, world) {
    mustTakePart(caller, tables, p_conv);
    mustBeOpen(tables, p_conv);
    invite(world, p_conv, p_invitees);
    return null;
  },

  close_case_conference({ p_conv, p_summary }, caller, tables, world) {
    const { ownerUserId } = mustTakePart(caller, tables, p_conv);
    caller.must(ownerUserId === caller.userId);
    if (isClosed(tables, p_conv)) return null;
    const summary = p_summary.trim();
    if (summary) {
      const body = `Conclusion : ${summary}`;
      addMessage(world, { conversationId: p_conv, senderUserId: ownerUserId, body });
    }
    tables.conversations.update(p_conv, { status: 'CLOSED' });
    return null;
  },

  request_conference_consent({ p_conv, p_patient, p_purpose }, caller, tables, world) {
    mustTakePart(caller, tables, p_conv);
    mustBeOpen(tables, p_conv);
    caller.mustCareFor(p_patient);
    // Without an account there is nobody who could answer.
    sideOf(world, p_patient);
    const isAsked = consentsOf(tables, p_conv).some(
      (consent) =>
        consent.patientId === p_patient && ['PENDING', 'ACCEPTED'].includes(statusOf(world, consent)),
    );
    if (isAsked) return null;
    tables.conferenceConsents.insert({
      conferenceId: p_conv,
      patientId: p_patient,
      requestedByUserId: caller.mustBeSignedIn(),
      purpose: p_purpose.trim().slice(0, longestPurpose),
      status: 'PENDING',
      createdAt: world.clock.now(),
    });
    askPatient(world, p_patient);
    return null;
  },

  my_conference_consents(_params, caller, tables, world) {
    caller.mustBeSignedIn();
    return tables.conferenceConsents
      .where(({ patientId }) => caller.actsFor(patientId))
      .map((consent) => {
        const patient = tables.patients.get(consent.patientId);
        return {
          id: consent.id,
          title: tables.conversations.mustGet(consent.conferenceId).subject,
          requested_by: tables.profiles.get(consent.requestedByUserId)?.fullName ?? '',
          purpose: consent.purpose,
          patient_name: patient?.userId === caller.userId ? null : (patient?.fullName ?? null),
          doctors: participantsOf(tables, consent.conferenceId).flatMap((profile) => profile?.fullName ?? []),
          status: statusOf(world, consent),
        };
      })
      .reverse();
  },

  answer_conference_consent({ p_id, p_accept }, caller, tables, world) {
    const consent = tables.conferenceConsents.mustGet(p_id);
    const { patientId, requestedByUserId } = consent;
    caller.mustActFor(patientId);
    const before = statusOf(world, consent);
    // A yes from a page that was left open doesn't undo what was decided since, by the other parent for example.
    if (before !== 'PENDING' && (before !== 'ACCEPTED' || p_accept)) return null;
    const no = before === 'PENDING' ? 'DECLINED' : 'WITHDRAWN';
    tables.conferenceConsents.update(p_id, { status: p_accept ? 'ACCEPTED' : no });
    if (p_accept || no === 'WITHDRAWN') {
      const action = p_accept ? 'PRIVACY_CONSENT_GRANTED' : 'PRIVACY_CONSENT_REVOKED';
      logAccess(world, caller, { patientId, itemId: p_id, action });
    }
    world.notify(requestedByUserId, {
      category: 'CONFERENCE_CONSENT_ANSWER',
      titleKey: p_accept ? 'notifConferenceConsentAccepted' : 'notifConferenceConsentDeclined',
    });
    return null;
  },

  conference_patient_records({ p_conv }, caller, tables, world) {
    caller.mustBeSignedIn();
    const consents = consentsOf(tables, p_conv);
    if (!isParticipant(caller, p_conv)) {
      for (const consent of consents) whenRefused(() => logLook(world, caller, consent, true));
      throw new Refusal('FORBIDDEN');
    }
    return consents.map((consent) => {
      const { status: answer, purpose, patientId } = consent;
      const status = statusOf(world, consent);
      const isShown = status === 'ACCEPTED';
      // Looking whether she has answered isn't a look at her record; looking again once she took it back is.
      if (answer === 'ACCEPTED' || answer === 'WITHDRAWN') logLook(world, caller, consent, !isShown);
      return { status, purpose, record: isShown ? presentedRecord(world, patientId) : null };
    });
  },
};
