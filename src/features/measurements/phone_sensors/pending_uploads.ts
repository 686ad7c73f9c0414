import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { MeasurementOutbox } from '../readings/measurement_outbox';
import { SensorSessionOutbox } from './sensor_sessions';

const queues = [SensorSessionOutbox, MeasurementOutbox];

/** How much of what the signed-in person has measured is still only on this phone. */
export const pendingUploadsCountProvider = queryOptions({
  queryKey: ['pending_uploads'],
  async queryFn(): Promise<number> {
    const waiting = await Promise.all(queues.map((queue) => queue.read()));
    return waiting.flat().length;
  },
  staleTime: 0,
});

/** The same as it changes; null while it can't be told. */
export function usePendingUploadsCount(): number | null {
  const holders = useQueryClient();
  const { data = null } = useQuery(pendingUploadsCountProvider);
  useEffect(() => {
    const recount = () => void holders.invalidateQueries(pendingUploadsCountProvider);
    const ends = queues.map((queue) => queue.onChange(recount));
    return () => {
      for (const end of ends) end();
    };
  }, [holders]);
  return data;
}
