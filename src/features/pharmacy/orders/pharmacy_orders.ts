import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';

/** What patients have ordered from a pharmacy, in the backend's order. Whoever is told of a new order must find it. */
export const pharmacyOrdersInboxProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['pharmacy_orders_inbox', organisationId],
    queryFn: async () => (await callAppRpc('pharmacy_orders_inbox', { p_org: organisationId })) ?? [],
    staleTime: 0,
    refetchOnWindowFocus: true,
    // It stays open all day, and what the patient has bought elsewhere meanwhile mustn't be handed out as well.
    refetchInterval: 60_000,
  });
