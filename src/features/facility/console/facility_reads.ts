import { type QueryClient, queryOptions, useQueryClient } from '@tanstack/react-query';
import { refusalSentences } from '../../../core/errors/refusal';
import { sharedWork } from '../../../core/state/shared_work';

/** Everything that is read about a facility lies below it: a change in one tab shows in the others. */
const aboutFacility = (facilityId: string) => ['facility', facilityId] as const;

/** One of the lists on which several people work. */
export const facilityRead = <Data>(facilityId: string, name: string, read: () => Promise<Data>) =>
  queryOptions({
    queryKey: [...aboutFacility(facilityId), name],
    queryFn: read,
    ...sharedWork,
  });

export const readFacilityAgain = (holders: QueryClient, facilityId: string): Promise<void> =>
  holders.invalidateQueries({ queryKey: aboutFacility(facilityId) });

export type FacilityChange = <Answer>(request: Promise<Answer>) => Promise<Answer>;

/** Waits for a change and has the facility read again, also after a failure: a colleague may have been quicker. */
export function useFacilityChange(facilityId: string): FacilityChange {
  const holders = useQueryClient();
  return (request) => request.finally(() => void readFacilityAgain(holders, facilityId));
}

export const explainFacilityChange = refusalSentences({
  ALREADY_DECIDED: [
    "Quelqu'un d'autre a changé ce lit ou ce séjour entre-temps : fermez cette fenêtre et voyez où il en est.",
    'Somebody else has changed this bed or stay in the meantime: close this window and see where it stands.',
  ],
  NOT_ALLOWED: [
    "Ce n'est plus possible : le séjour ou le service a changé entre-temps.",
    'This is no longer possible: the stay or the service has changed in the meantime.',
  ],
});
