import type { Decision } from '../decisions';
import type { VerificationStatus } from '../tables/providers';

const isOpen = ({ status }: { status: VerificationStatus }) => status !== 'VERIFIED' && status !== 'REJECTED';

export const providerDecisions: Record<string, Decision> = {
  approve_professional: {
    title: 'Approve a professional',
    subjects: ({ professionals, profiles }) =>
      professionals
        .where(({ status }) => status !== 'VERIFIED')
        .map(({ id, profession }) => ({ id, label: `${profiles.get(id)?.fullName}, ${profession}` })),
    decide: (id, { tables }) =>
      tables.professionals.update(id, { status: 'VERIFIED', rejectionReason: null }),
  },
  refuse_professional: {
    title: 'Refuse a professional',
    subjects: ({ professionals, profiles }) =>
      professionals
        .where(isOpen)
        .map(({ id, profession }) => ({ id, label: `${profiles.get(id)?.fullName}, ${profession}` })),
    fields: { reason: 'Reason' },
    decide: (id, { tables }, { reason }) =>
      tables.professionals.update(id, { status: 'REJECTED', rejectionReason: reason }),
  },
  approve_organisation: {
    title: 'Approve an organisation',
    subjects: ({ organisations }) =>
      organisations
        .where(({ status }) => status !== 'VERIFIED')
        .map(({ id, legalName }) => ({ id, label: legalName })),
    decide: (id, { tables }) =>
      tables.organisations.update(id, { status: 'VERIFIED', rejectionReason: null }),
  },
  refuse_organisation: {
    title: 'Refuse an organisation',
    subjects: ({ organisations }) =>
      organisations.where(isOpen).map(({ id, legalName }) => ({ id, label: legalName })),
    fields: { reason: 'Reason' },
    decide: (id, { tables }, { reason }) =>
      tables.organisations.update(id, { status: 'REJECTED', rejectionReason: reason }),
  },
};
