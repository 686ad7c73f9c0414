import { queryOptions } from '@tanstack/react-query';
import { beingHelped } from '../../../contract/emergency';
import { readBackendClient } from '../backend/backend';

/** Those of hers for which somebody may come, or is there. */
export async function readOpenEmergencies(): Promise<string[]> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('emergency_events')
    .select('id')
    .in('status', ['OPEN', ...beingHelped])
    .throwOnError();
  return data.map(({ id }) => id);
}

/** Also those that she has raised on another phone, and those that she has taken herself. */
export const openEmergenciesProvider = queryOptions({
  queryKey: ['open_emergencies'],
  queryFn: readOpenEmergencies,
  staleTime: 0,
  // What was open when she looked last may be over.
  gcTime: 0,
});
