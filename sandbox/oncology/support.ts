import {
  type OncologySupportProcedures,
  type SupportRequestStatus,
  supportAnswers,
} from '../../contract/oncology/support';
import type { Caller } from '../engine/caller';
import type { Decision, Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zoneLabel } from '../geo/zones';
import { plainText } from '../geo/zones/plain_text';
import { logTogether } from '../permissions/record_access';
import type { Tables } from '../tables';

const category = 'ONCO_SUPPORT';
const internationalNumber = /^\+[1-9]\d{6,14}$/;

const isMember = ({ supportMembers }: Tables, { userId }: Caller, organisationId: string): boolean =>
  supportMembers.find((member) => member.organisationId === organisationId && member.userId === userId) !==
  undefined;

const isOpen = (status: SupportRequestStatus) => status === 'SUBMITTED' || status === 'ACCEPTED';

export const oncologySupportProcedures: Implementation<OncologySupportProcedures> = {
  onco_support_orgs_list({ p_help, p_q }, caller, { supportOrganisations }) {
    caller.mustBeSignedIn();
    const words = plainText(p_q ?? '').split(' ');
    return supportOrganisations
      .where(({ status, helpTypes }) => status === 'VERIFIED' && (!p_help || helpTypes.includes(p_help)))
      .map(({ id, name, helpTypes, address, zoneCode, description, takesRequests, ...contact }) => ({
        id,
        name,
        help_types: [...helpTypes],
        address,
        zone: zoneLabel(zoneCode),
        description,
        verified_by: 'Tuvela',
        phone: contact.phone,
        email: contact.email,
        website: contact.website,
        can_request: takesRequests,
      }))
      .filter(({ name, description, address, zone }) => {
        const said = plainText([name, description, address, zone].join(' '));
        return words.every((word) => said.includes(word));
      });
  },

  onco_support_my_orgs(_params, caller, tables) {
    caller.mustBeSignedIn();
    return tables.supportOrganisations
      .where(({ id }) => isMember(tables, caller, id))
      .map(({ id, name }) => ({
        id,
        name,
        open: tables.supportRequests.where(
          ({ organisationId, status }) => organisationId === id && status === 'SUBMITTED',
        ).length,
      }));
  },

  onco_support_my_requests({ p_patient }, caller, { supportRequests, supportOrganisations }) {
    caller.mustActFor(p_patient);
    return supportRequests
      .where(({ patientId }) => patientId === p_patient)
      .reverse()
      .map(({ id, organisationId, helpType, createdAt, status, responseNote }) => ({
        id,
        org: supportOrganisations.mustGet(organisationId).name,
        help_type: helpType,
        created_at: createdAt,
        status,
        response_note: responseNote,
      }));
  },

  onco_support_request(sent, caller, tables, world) {
    const { p_patient: patientId, p_org: organisationId, p_help: helpType } = sent;
    caller.mustActFor(patientId);
    const { status, takesRequests, helpTypes } = tables.supportOrganisations.mustGet(organisationId);
    caller.must(status === 'VERIFIED' && takesRequests);
    if (!sent.p_consent) throw new Refusal('CONFIRMATION_REQUIRED');
    if (!internationalNumber.test(sent.p_phone)) throw new Refusal('INVALID_PHONE');
    if (!helpTypes.includes(helpType)) throw new Refusal('INVALID_TYPE');
    tables.supportRequests.insert({
      organisationId,
      patientId,
      helpType,
      phone: sent.p_phone,
      message: sent.p_message?.trim() || null,
      status: 'SUBMITTED',
      responseNote: null,
      createdAt: world.clock.now(),
    });
    for (const { userId } of tables.supportMembers.where((each) => each.organisationId === organisationId)) {
      world.notify(userId, { category, titleKey: 'notifOncoSupportRequest' });
    }
    return null;
  },

  onco_support_cancel({ p_id }, caller, { supportRequests }) {
    const { patientId, status } = supportRequests.mustGet(p_id);
    caller.mustActFor(patientId);
    if (status === 'CANCELLED') return null;
    if (!isOpen(status)) throw new Refusal('ALREADY_DECIDED', 409);
    supportRequests.update(p_id, { status: 'CANCELLED' });
    return null;
  },

  onco_support_inbox({ p_org }, caller, tables, world) {
    caller.must(isMember(tables, caller, p_org));
    const requests = tables.supportRequests.where(({ organisationId }) => organisationId === p_org).reverse();
    for (const { id, patientId } of requests) {
      logTogether(world, caller, { patientId, itemId: id, action: 'SUPPORT_REQUEST_READ' });
    }
    return requests.map((request) => ({
      id: request.id,
      contact_name: tables.patients.mustGet(request.patientId).fullName,
      contact_phone: request.phone,
      help_type: request.helpType,
      created_at: request.createdAt,
      message: request.message,
      response_note: request.responseNote,
      status: request.status,
    }));
  },

  onco_support_respond({ p_id, p_status, p_note }, caller, tables, world) {
    const { organisationId, patientId, status, responseNote } = tables.supportRequests.mustGet(p_id);
    caller.must(isMember(tables, caller, organisationId));
    const note = p_note.trim();
    if (p_status === 'DECLINED' && !note) throw new Refusal('REASON_REQUIRED');
    // Whoever ends it without a word leaves what was said last.
    const answer = { status: p_status, responseNote: note || responseNote };
    // The answer to the first try was lost.
    if (status === p_status && responseNote === answer.responseNote) return null;
    if (!supportAnswers[status]?.includes(p_status)) throw new Refusal('ALREADY_DECIDED', 409);
    tables.supportRequests.update(p_id, answer);
    world.notifySideOf(patientId, { category, titleKey: 'notifOncoSupportAnswered' });
    return null;
  },
};

export const oncologySupportDecisions: Record<string, Decision> = {
  verify_support_organisation: {
    title: 'Verify an organisation that supports people with cancer',
    subjects: ({ supportOrganisations }) =>
      supportOrganisations
        .where(({ status }) => status === 'IN_REVIEW')
        .map(({ id, name }) => ({ id, label: name })),
    decide: (id, { tables }) => void tables.supportOrganisations.update(id, { status: 'VERIFIED' }),
  },
};
