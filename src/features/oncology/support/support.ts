import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';

/** The verified organisations that offer a kind of help and match a text; "" narrows nothing. */
export const supportOrganisationsProvider = (help: string, search: string) =>
  queryOptions({
    queryKey: ['support_organisations', help, search],
    queryFn: async () =>
      (await callAppRpc('onco_support_orgs_list', { p_help: help || null, p_q: search || null })) ?? [],
  });

/** Somebody else may have answered since: these are read whenever they show. */
const changing = { staleTime: 0 };

/** The organisations for which the signed-in person answers. */
export const mySupportOrganisationsProvider = queryOptions({
  ...changing,
  queryKey: ['my_support_organisations'],
  queryFn: async () => (await callAppRpc('onco_support_my_orgs')) ?? [],
});

/** What one patient has asked for, the latest first. */
export const mySupportRequestsProvider = (patientId: string) =>
  queryOptions({
    ...changing,
    queryKey: ['my_support_requests', patientId],
    queryFn: async () => (await callAppRpc('onco_support_my_requests', { p_patient: patientId })) ?? [],
  });

/** What an organisation was asked for, the latest first. */
export const supportInboxProvider = (organisationId: string) =>
  queryOptions({
    ...changing,
    queryKey: ['support_inbox', organisationId],
    queryFn: async () => (await callAppRpc('onco_support_inbox', { p_org: organisationId })) ?? [],
  });

/** After an answer, or when somebody else has been faster. */
export const rereadInbox = (holders: QueryClient, organisationId: string): Promise<unknown> =>
  Promise.all([
    holders.invalidateQueries(supportInboxProvider(organisationId)),
    holders.invalidateQueries(mySupportOrganisationsProvider),
  ]);
