import { queryOptions, useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { sharedWork } from '../../../core/state/shared_work';

export const agreementsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['org_agreements', organisationId],
    queryFn: async () => (await callAppRpc('org_agreements', { p_org: organisationId })) ?? [],
    ...sharedWork,
  });

/** With whom an organisation could agree. */
export const agreementCandidatesProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['agreement_candidates', organisationId],
    queryFn: async () =>
      (await callAppRpc('agreement_candidates', { p_org: organisationId, p_query: null })) ?? [],
  });

export const explainAgreement = refusalSentences({
  ALREADY_DECIDED: [
    "L'accord a changé entre-temps : regardez où il en est.",
    'The agreement has changed meanwhile: see where it stands.',
  ],
});

/** Does something with an agreement; whatever came of it, the list then shows what is true. */
export function useAgreementAction(organisationId: string) {
  const holders = useQueryClient();
  return async (act: () => Promise<unknown>) => {
    try {
      await act();
    } finally {
      void holders.invalidateQueries(agreementsProvider(organisationId));
    }
  };
}
