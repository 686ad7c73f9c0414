import { queryOptions, useQueryClient } from '@tanstack/react-query';
import type { AgreementRow } from '../../../../contract/coverage/agreements';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { sharedWork } from '../../../core/state/shared_work';

export const agreementsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['org_agreements', organisationId],
    queryFn: async () => (await callAppRpc('org_agreements', { p_org: organisationId })) ?? [],
    ...sharedWork,
  });

type AgreementState = Pick<AgreementRow, 'status' | 'in_force' | 'ends_on'>;

/** With whom an organisation could agree. */
export const agreementCandidatesProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['agreement_candidates', organisationId],
    queryFn: async () =>
      (await callAppRpc('agreement_candidates', { p_org: organisationId, p_query: null })) ?? [],
  });

/** The other party has signed, and waits. */
export const isMyTurn = (agreement: Pick<AgreementRow, 'awaiting_my_signature'>): boolean =>
  agreement.awaiting_my_signature === true;

/** Nobody has ended it: the last day is over on which both had agreed. */
export const hasRunOut = ({ status, in_force, ends_on }: AgreementState): boolean =>
  status === 'ACTIVE' && in_force === false && ends_on != null;

/** Whoever goes on sending invoices has to hear of it first. */
export const isStopped = (agreement: AgreementState): boolean =>
  agreement.status === 'SUSPENDED' || agreement.status === 'TERMINATED' || hasRunOut(agreement);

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
