import { queryOptions } from '@tanstack/react-query';
import type { LatestReadingRow } from '../../../../contract/measurements/smart_health';
import { callAppRpc } from '../../../core/backend/backend';
import { withTimeLimit } from '../../../core/platform/time_limit';
import type { PickLocalized } from '../../../core/text/language';
import { SensorSessionOutbox } from '../phone_sensors/sensor_sessions';
import { MeasurementOutbox } from '../readings/measurement_outbox';
import { formatReadingValue, hoursText } from '../readings/measurement_types';

/** The page doesn't wait longer for what is still on its way from this phone. */
const longestLead = 5_000;

async function sendWhatWaits(): Promise<void> {
  await SensorSessionOutbox.flush();
  await MeasurementOutbox.flush();
}

/** The newest vital signs of a patient; what this phone still holds of them goes first. */
export const smartHealthOverviewProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['smart_health_overview', patientId],
    async queryFn() {
      if (patientId == null) return null;
      await withTimeLimit(sendWhatWaits(), longestLead).catch(() => {});
      return callAppRpc('smart_health_overview', { p_patient: patientId });
    },
  });

/** "120/80 mmHg", "7.5 h" */
export function latestValueText(pickLocalized: PickLocalized, latest?: LatestReadingRow): string {
  if (!latest) return pickLocalized('Aucune mesure disponible', 'No measurement available');
  if (latest.type === 'SLEEP_DURATION') return hoursText(latest.value);
  return formatReadingValue(latest.value, latest.value_secondary, latest.unit);
}
