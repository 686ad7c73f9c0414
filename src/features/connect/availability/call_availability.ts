import { keepPreviousData, queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { toJsonMapOrNull } from '../../../core/backend/json_map';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';

/** Who can be called now, by the ids that were asked for; who is missing is unknown. */
export type Availability = Readonly<Record<string, boolean>>;

/** Nobody is told of a failure: nothing is known then. */
async function fetchCallAvailability(ids: string[]): Promise<Availability> {
  if (ids.length === 0) return {};
  try {
    const answer = toJsonMapOrNull(await callAppRpc('call_availability', { p_ids: ids }));
    return Object.fromEntries(
      Object.entries(answer ?? {}).map(([id, isAvailable]) => [id, isAvailable === true]),
    );
  } catch {
    return {};
  }
}

const mostAtOnce = 200;

/** The same for a list that is shown; of a long one only the beginning is asked for. */
export function useCallAvailability(ids: readonly string[]): Availability {
  const asked = ids.slice(0, mostAtOnce);
  const { data } = useQuery({
    queryKey: ['call_availability', asked],
    queryFn: () => fetchCallAvailability(asked),
    placeholderData: keepPreviousData,
  });
  return data ?? {};
}

/** Whether the signed-in person takes calls. */
export const myCallAvailabilityProvider = queryOptions({
  queryKey: ['my_call_availability'],
  queryFn: async () => (await callAppRpc('my_call_availability')) ?? true,
});

/** Switches it, given what is shown. */
export function useToggleCallAvailability() {
  const holders = useQueryClient();
  return useMutation({
    mutationFn: async (current: boolean) => {
      await callAppRpc('set_call_availability', { p_available: !current });
      await holders.invalidateQueries(myCallAvailabilityProvider);
    },
    onSuccess: (_answer, wasAvailable) =>
      showMessageSnack(
        wasAvailable
          ? pickLocalized(
              'Vous êtes indisponible : les appels sont refusés (point rouge). Les messages restent possibles.',
              'You are unavailable: calls are declined (red dot). Messages still work.',
            )
          : pickLocalized(
              'Vous êtes disponible : on peut vous appeler (point vert).',
              'You are available: people can call you (green dot).',
            ),
      ),
    onError: showErrorSnack,
  });
}
