import type { VerificationStatus } from '../../account/provider_tables';
import type { Decision } from '../../engine/implementation';
import type { World } from '../../engine/world';
import type { Tables } from '../../tables';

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
  const { professionals, organisations, users } = world.tables;
  const changes = { status: to, rejectionReason: reason };
  const userId = professionals.get(id)
    ? professionals.update(id, changes).id
    : organisations.update(id, changes).ownerUserId;
  if (!userId) return;
  if (to === 'CORRECTIONS_REQUIRED') {
    world.notify(userId, { category: 'AFFILIATION', titleKey: 'notifDocumentsRequested' });
  }
  world.sendMail({ to: users.get(userId)?.email ?? '', text: [mail, reason].filter(Boolean).join(' ') });
}

const verdictDecision = (verdict: Verdict): Decision => ({
  title: verdict.title,
  subjects: (tables) =>
    applicants(tables).filter(({ status }) => verdict.from?.includes(status) ?? status !== verdict.to),
  fields: verdict.needsReason ? reasonField : {},
  decide(id, world, { reason }) {
    if (verdict.to === 'VERIFIED') acceptDocuments(world.tables, id);
    settle(world, id, verdict, reason || null);
  },
});

function acceptDocuments({ complianceDocuments }: Tables, holderId: string): void {
  for (const document of complianceDocuments.where(({ status }) => status === 'SUBMITTED')) {
    if (document.holderId === holderId) complianceDocuments.update(document.id, { status: 'ACCEPTED' });
  }
}

const waitingDocuments: Decision['subjects'] = (tables) =>
  tables.complianceDocuments
    .where(({ status }) => status === 'SUBMITTED')
    .map(({ id, holderId, code }) => {
      const holder = applicants(tables).find((applicant) => applicant.id === holderId);
      return { id, label: `${holder?.label}: ${code}` };
    });

/** A document that isn't good enough sends the whole application back. */
const sendBack = (title: string, status: 'REJECTED' | 'CORRECTIONS_REQUIRED'): Decision => ({
  title,
  subjects: waitingDocuments,
  fields: reasonField,
  decide(id, world, { reason = '' }) {
    const { holderId } = world.tables.complianceDocuments.update(id, { status, reason });
    settle(world, holderId, verdicts.correct_application, reason);
  },
});

export const applicationDecisions: Record<string, Decision> = {
  ...Object.fromEntries(Object.entries(verdicts).map(([name, verdict]) => [name, verdictDecision(verdict)])),
  accept_document: {
    title: 'Accept a document',
    subjects: waitingDocuments,
    decide: (id, { tables }) => tables.complianceDocuments.update(id, { status: 'ACCEPTED' }),
  },
  correct_document: sendBack('Ask for a better document', 'CORRECTIONS_REQUIRED'),
  refuse_document: sendBack('Refuse a document', 'REJECTED'),
};
