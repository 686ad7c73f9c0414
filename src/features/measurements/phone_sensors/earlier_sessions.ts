import { queryOptions } from '@tanstack/react-query';
import type { SensorSession, SensorSessionRow } from '../../../../contract/measurements/sensor_sessions';
import { readBackendClient } from '../../../core/backend/backend';

/** What was measured of a patient in the same way before, the latest first. */
export const earlierSessionsProvider = (patientId: string, kind: SensorSession['kind']) =>
  queryOptions({
    queryKey: ['earlier_sessions', patientId, kind],
    async queryFn(): Promise<SensorSessionRow[]> {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('health_measurement_sessions')
        .select('*')
        .eq('patient_id', patientId)
        .eq('kind', kind)
        .order('started_at', { ascending: false, nullsFirst: false })
        .limit(30)
        .throwOnError();
      return data;
    },
  });
