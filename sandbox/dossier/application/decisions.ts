import type { VerificationStatus } from '../../../contract/dossier/verification';
import { hasConsole } from '../../../contract/facility/facilities';
import { managersOf } from '../../account/managers';
import type { Decision } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import type { World } from '../../engine/world';
import type { Tables } from '../../tables';
import { isStillCovered } from '../documents/received_documents';
import type { ComplianceDocument } from '../tables';

interface Verdict {
  title: string;
  /** Where the application can stand when it is taken; anywhere else when nothing is said. */
  from?: VerificationStatus[];
  to: VerificationStatus;
  needsReason?: boolean;
  /** What the applicant is written. */
  mail: string;
}

const inReview: VerificationStatus[] = ['DOCUMENTS_SUBMITTED', 'UNDER_REVIEW'];

const verdicts = {
  review_application: {
    title: 'Begin to check an application',
    from: ['DOCUMENTS_SUBMITTED'],
    to: 'UNDER_REVIEW',
    mail: 'Nous vérifions votre dossier.',
  },
  approve_application: {
    title: 'Approve an application',
    to: 'VERIFIED',
    mail: 'Votre dossier est validé. Vous pouvez commencer.',
  },
  correct_application: {
    title: 'Ask for corrections',
    from: [...inReview, 'VERIFIED'],
    to: 'CORRECTIONS_REQUIRED',
    needsReason: true,
    mail: 'Votre dossier doit être corrigé.',
  },
  refuse_application: {
    title: 'Refuse an application',
    from: ['PENDING', ...inReview, 'CORRECTIONS_REQUIRED', 'EXPIRED'],
    to: 'REJECTED',
    needsReason: true,
    mail: "Votre dossier n'a pas été accepté.",
  },
  expire_application: {
    title: 'Let an approval expire',
    from: ['VERIFIED'],
    to: 'EXPIRED',
    mail: 'Votre validation a expiré : renouvelez votre dossier.',
  },
  suspend_application: {
    title: 'Suspend an approval',
    from: ['VERIFIED'],
    to: 'SUSPENDED',
    needsReason: true,
    mail: 'Votre validation est suspendue.',
  },
} satisfies Record<string, Verdict>;

const reasonField = { reason: 'Reason' };

/** Professionals and organisations, by the ids of their applications. */
const applicants = ({ professionals, organisations, profiles }: Tables) => [
  ...professionals.all().map(({ id, status, profession }) => ({
    id,
    status,
    label: `${profiles.get(id)?.fullName}, ${profession}`,
  })),
  ...organisations.all().map(({ id, status, legalName }) => ({ id, status, label: legalName })),
];

function settle(world: World, id: string, { to, mail }: Verdict, reason: string | null): void {
  const { professionals, organisations } = world.tables;
  const changes = { status: to, rejectionReason: reason };
  if (professionals.get(id)) professionals.update(id, changes);
  else organisations.update(id, changes);
  tellApplicant(world, id, { to, mail }, reason);
}

function tellApplicant(
  world: World,
  id: string,
  { to, mail }: Pick<Verdict, 'to' | 'mail'>,
  reason: string | null,
): void {
  const { organisations, users } = world.tables;
  const organisation = organisations.get(id);
  const userId = organisation ? organisation.ownerUserId : id;
  if (to === 'CORRECTIONS_REQUIRED') {
    const titleKey = 'notifDocumentsRequested';
    // Until it is approved again, its owner finds nothing but her file.
    const hasFileAlone = !organisation || !hasConsole(organisation) || organisation.status !== 'VERIFIED';
    if (userId && hasFileAlone) world.notify(userId, { category: 'AFFILIATION', titleKey });
    const managers = organisation && hasConsole(organisation) ? managersOf(world.tables, id) : [];
    for (const managerId of managers.filter((each) => each !== userId || !hasFileAlone)) {
      world.notify(managerId, { category: 'FACILITY_ADMIN', titleKey, payload: { org_id: id } });
    }
  }
  if (!userId) return;
  world.sendMail({ to: users.get(userId)?.email ?? '', text: [mail, reason].filter(Boolean).join(' ') });
}

const verdictDecision = (verdict: Verdict): Decision => ({
  title: verdict.title,
  subjects: (tables) =>
    applicants(tables).filter(({ status }) => verdict.from?.includes(status) ?? status !== verdict.to),
  fields: verdict.needsReason ? reasonField : {},
  decide(id, world, { reason }) {
    if (verdict.to === 'VERIFIED') passDocuments(world.tables, id, 'ACCEPTED');
    if (verdict.to === 'UNDER_REVIEW') passDocuments(world.tables, id, 'UNDER_REVIEW');
    settle(world, id, verdict, reason || null);
  },
});

const isWaiting = ({ status }: ComplianceDocument): boolean =>
  status === 'SUBMITTED' || status === 'UNDER_REVIEW';

function passDocuments(
  { complianceDocuments }: Tables,
  holderId: string,
  status: 'ACCEPTED' | 'UNDER_REVIEW',
): void {
  for (const document of complianceDocuments.where(isWaiting)) {
    if (document.holderId === holderId) complianceDocuments.update(document.id, { status });
  }
}

const waitingDocuments: Decision['subjects'] = (tables) =>
  tables.complianceDocuments.where(isWaiting).map(({ id, holderId, code }) => {
    const holder = applicants(tables).find((applicant) => applicant.id === holderId);
    return { id, label: `${holder?.label}: ${code}` };
  });

/**
 * A document that isn't good enough sends the whole application back. An organisation whose earlier paper still holds
 * stays approved: it is only told.
 */
const sendBack = (title: string, status: 'REJECTED' | 'CORRECTIONS_REQUIRED'): Decision => ({
  title,
  subjects: waitingDocuments,
  fields: reasonField,
  decide(id, world, { reason = '' }) {
    const document = world.tables.complianceDocuments.update(id, { status, reason });
    const { holderId } = document;
    const organisation = world.tables.organisations.get(holderId);
    // Others renew nothing without sending their whole file again.
    const isApproved = organisation?.status === 'VERIFIED' && hasConsole(organisation);
    const isRenewal = isApproved && isStillCovered(world, document);
    const say = isRenewal ? tellApplicant : settle;
    say(world, holderId, verdicts.correct_application, reason);
  },
});

export const applicationDecisions: Record<string, Decision> = {
  ...Object.fromEntries(Object.entries(verdicts).map(([name, verdict]) => [name, verdictDecision(verdict)])),
  ask_for_document: {
    title: 'Ask for one more document',
    subjects: (tables) => applicants(tables).filter(({ status }) => inReview.includes(status)),
    fields: { document: 'Which one, in French' },
    decide(id, world, { document = '' }) {
      const label = document.trim();
      if (!label) throw new Refusal('FIELDS_MISSING');
      world.tables.askedDocuments.insert({ holderId: id, label });
      settle(world, id, verdicts.correct_application, `Pièce à ajouter : ${label}`);
    },
  },
  review_document: {
    title: 'Begin to check a document',
    subjects: (tables) =>
      waitingDocuments(tables).filter(
        ({ id }) => tables.complianceDocuments.mustGet(id).status === 'SUBMITTED',
      ),
    decide: (id, { tables }) => tables.complianceDocuments.update(id, { status: 'UNDER_REVIEW' }),
  },
  accept_document: {
    title: 'Accept a document',
    subjects: waitingDocuments,
    decide: (id, { tables }) => tables.complianceDocuments.update(id, { status: 'ACCEPTED' }),
  },
  correct_document: sendBack('Ask for a better document', 'CORRECTIONS_REQUIRED'),
  refuse_document: sendBack('Refuse a document', 'REJECTED'),
};
