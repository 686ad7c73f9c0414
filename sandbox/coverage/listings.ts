import type { Listing } from '../engine/implementation';

export const coverageListings: Record<string, Listing> = {
  coverage_cards: {
    title: 'Coverage cards',
    scanned: 'code',
    rows: ({ insuranceMemberships, organisations, patients }) =>
      insuranceMemberships
        .where(({ cardToken }) => cardToken !== null)
        .map(({ patientId, organisationId, memberNumber, paidFrom, cardToken }) => ({
          member: patients.get(patientId)?.fullName ?? null,
          insurer: organisations.get(organisationId)?.legalName ?? null,
          number: memberNumber,
          paid_from: paidFrom,
          code: cardToken,
        })),
  },
};
