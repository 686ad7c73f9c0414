import type { LegalBasis } from '../../contract/privacy';
import { isDay } from '../engine/days';
import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { legalBases } from '../permissions/legal_bases';
import { logDecision } from '../permissions/record_access';
import type { Tables } from '../tables';
import { closeAccount } from './closed_account';
import type { PrivacyRequest } from './tables';

const requestsThatAre =
  (...states: PrivacyRequest['status'][]): Decision['subjects'] =>
  ({ privacyRequests, patients, profiles }) =>
    privacyRequests
      .where(({ status }) => states.includes(status))
      .map(({ id, patientId, kind, dueAt }) => ({
        id,
        label: `${(patients.get(patientId) ?? profiles.get(patientId))?.fullName}: ${kind}, due ${dueAt.slice(0, 10)}`,
      }));

/** The account that a request is about; a child has none. */
function accountAsking({ privacyRequests, patients, users }: Tables, requestId: string) {
  const { patientId } = privacyRequests.mustGet(requestId);
  const record = patients.get(patientId);
  return users.get(record ? record.userId : patientId);
}

/** An answer in writing; a refusal also says on what it rests. */
const answering = (title: string, status: PrivacyRequest['status']): Decision => ({
  title,
  subjects: requestsThatAre('SUBMITTED', 'IN_REVIEW'),
  fields: {
    response: 'Answer',
    ...(status === 'REJECTED' && { legal_basis: `Legal basis: ${Object.keys(legalBases).join(', ')}` }),
    ...(status === 'COMPLETED' && {
      date_of_birth: 'Right date of birth if asked for, such as 1992-03-08',
      closed_address: 'E-mail address of the account if it is to be closed, which nobody can take back',
    }),
  },
  decide(id, world, written) {
    const { response = '', legal_basis: basis = '', date_of_birth: dateOfBirth = '' } = written;
    const address = written.closed_address?.trim().toLowerCase();
    const isRefused = status === 'REJECTED';
    if (!response.trim() || (isRefused && !Object.hasOwn(legalBases, basis))) {
      throw new Refusal('REASON_REQUIRED');
    }
    if (dateOfBirth && !isDay(dateOfBirth)) throw new Refusal('FIELDS_MISSING');
    const account = accountAsking(world.tables, id);
    if (address && account?.email !== address) throw new Refusal('FIELDS_MISSING');
    const { patientId } = world.tables.privacyRequests.update(id, {
      status,
      response: response.trim(),
      legalBasis: isRefused ? (basis as LegalBasis) : null,
    });
    if (dateOfBirth && world.tables.patients.get(patientId))
      world.tables.patients.update(patientId, { dateOfBirth });
    logDecision(world, null, { patientId, action: `PRIVACY_REQUEST_${status}`, itemId: id });
    if (address && account) {
      closeAccount(world, account.id);
      const text = `Votre compte Tuvela est fermé, comme vous l'avez demandé. ${response.trim()}`;
      return world.sendMail({ to: address, text });
    }
    const news = { category: 'PRIVACY', titleKey: 'notifPrivacyRequestDecided' } as const;
    if (world.tables.patients.get(patientId)) world.notifySideOf(patientId, news);
    else world.notifyOf(null, patientId, news);
  },
});

/** What Tuvela does with what people ask about their data. */
export const privacyDecisions: Record<string, Decision> = {
  review_privacy_request: {
    title: 'Begin to look at a request about data',
    subjects: requestsThatAre('SUBMITTED'),
    decide: (id, { tables }) => void tables.privacyRequests.update(id, { status: 'IN_REVIEW' }),
  },
  complete_privacy_request: answering('Do what a request about data asks', 'COMPLETED'),
  complete_part_of_privacy_request: answering(
    'Do a part of what a request about data asks',
    'PARTIALLY_COMPLETED',
  ),
  refuse_privacy_request: answering('Refuse a request about data', 'REJECTED'),
  break_glass: {
    title: 'Let somebody see the summary of a record in an emergency',
    subjects: ({ patients }) => patients.all().map(({ id, fullName }) => ({ id, label: fullName })),
    fields: { reason: 'Reason' },
    decide(patientId, world, { reason = '' }) {
      if (!reason.trim()) throw new Refusal('REASON_REQUIRED');
      logDecision(world, null, { patientId, action: 'CARD_READ', purpose: reason.trim() });
      world.notifySideOf(patientId, {
        category: 'PRIVACY',
        titleKey: 'notifBreakGlassAccess',
        priority: 'urgent',
      });
    },
  },
};
