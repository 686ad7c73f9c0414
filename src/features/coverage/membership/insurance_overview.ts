import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { isAwaitedMembership } from '../../../../contract/coverage/memberships';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { recordOverviewProvider } from '../../../core/patient/record_overview';

async function loadMemberships() {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('insured_members')
    .select(
      'id, member_number, relationship, status, start_date, insurance_policies(policy_number, holder_label, organizations(legal_name))',
    )
    .order('created_at', { ascending: false, nullsFirst: false })
    .throwOnError();
  return data.map(({ id, member_number, status, insurance_policies }) => ({
    id,
    memberNumber: member_number,
    status,
    organisation: insurance_policies?.organizations?.legal_name ?? '',
  }));
}

export type Membership = Awaited<ReturnType<typeof loadMemberships>>[number];

/** It covers her, or somebody has yet to agree. */
export const isRunning = ({ status }: Membership): boolean =>
  status === 'ACTIVE' || isAwaitedMembership(status);

async function loadClaims() {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('claims')
    .select(
      'id, category, description, service_date, amount_claimed_minor, approved_amount_minor, currency, status',
    )
    .order('created_at', { ascending: false, nullsFirst: false })
    .limit(50)
    .throwOnError();
  return data;
}

async function loadInsuranceOverview() {
  const [memberships, claims, externalCoverages] = await Promise.all([
    loadMemberships(),
    loadClaims(),
    callAppRpc('my_external_coverages'),
  ]);
  return { memberships, claims, externalCoverages: externalCoverages ?? [] };
}

export type InsuranceOverview = Awaited<ReturnType<typeof loadInsuranceOverview>>;

/** What covers the signed-in person, and what she has asked back. */
export const insuranceOverviewProvider = queryOptions({
  queryKey: ['insurance', 'overview'],
  queryFn: loadInsuranceOverview,
  refetchOnMount: 'always',
});

/** Read anew each time: what the phone doesn't know yet would pass for what was just sent. */
export const membershipsNow = queryOptions({
  queryKey: ['insurance', 'memberships'],
  queryFn: loadMemberships,
  staleTime: 0,
  gcTime: 0,
});

/** After a step of a membership every page that shows it reads again. */
export function rereadCoverage(holders: QueryClient): void {
  void holders.invalidateQueries({ queryKey: ['insurance'] });
  void holders.invalidateQueries(recordOverviewProvider);
}

export const explainMembership = refusalSentences({
  ALREADY_SUBSCRIBED: ['Vous avez déjà souscrit à cette offre.', 'You already subscribed to this plan.'],
  ALREADY_DECIDED: [
    "L'organisme a déjà répondu. Voyez où en est votre adhésion.",
    'The organisation has already answered. See where your membership stands.',
  ],
  other: ["Cette offre n'est plus disponible.", 'This plan is no longer available.'],
});
