import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { MeasurementOutbox, type MeasurementOutboxEntry } from '../readings/measurement_outbox';
import { measurementTypeLabel, takenReading } from '../readings/measurement_types';
import { measurementsProvider } from '../readings/measurements';
import { measurementRejectionText } from '../readings/rejection_text';

/** What of a patient's readings is only on this phone: on its way, or refused while nobody was looking. */
const readingsHereProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['readings_on_phone', patientId],
    queryFn: async () => ({
      waiting: (await MeasurementOutbox.read()).filter(({ _patient }) => _patient === patientId),
      refused: await MeasurementOutbox.readRefused(patientId),
    }),
    staleTime: 0,
  });

/** So that nobody believes a reading to be with the clinic that isn't. */
export function UnsentReadings({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const { data } = useQuery(readingsHereProvider(patientId));
  const { data: arrived = [] } = useQuery(measurementsProvider(patientId));
  useEffect(() => {
    const stopListening = MeasurementOutbox.onChange(() =>
      holders.invalidateQueries(readingsHereProvider(patientId)),
    );
    void MeasurementOutbox.flush().catch(() => {});
    return stopListening;
  }, [holders, patientId]);

  if (!data) return null;
  const { refused } = data;
  // One that stands in the list below has arrived, though this phone may not have heard of it yet.
  const known = new Set(
    arrived.map(({ type, measuredAt, value }) => `${type} ${measuredAt.getTime()} ${value}`),
  );
  const waiting = data.waiting.filter(
    ({ type, measured_at, value }) => !known.has(`${type} ${Date.parse(measured_at)} ${value}`),
  );
  const line = (reading: MeasurementOutboxEntry) =>
    `${measurementTypeLabel(pickLocalized, reading.type)} ${takenReading(reading)} · ${format.moment(reading.measured_at)}`;
  const forget = async () => {
    await MeasurementOutbox.forgetRefused(refused.map(({ client_id }) => client_id));
    await holders.invalidateQueries(readingsHereProvider(patientId));
  };
  return (
    <>
      {refused.length > 0 && (
        <InfoNote icon={<IcRoundErrorOutline />} tone="red">
          <p>{pickLocalized('Pas enregistré :', 'Not saved:')}</p>
          {refused.map((reading) => (
            <p key={reading.client_id}>
              {line(reading)}. {text(measurementRejectionText(reading.reason))}
            </p>
          ))}
          <TextButton label={pickLocalized("J'ai compris", 'Got it')} onPress={() => void forget()} />
        </InfoNote>
      )}
      {waiting.length > 0 && (
        <InfoNote icon={<IcRoundCloudOff />} tone="orange">
          <p>
            {pickLocalized(
              'Gardé sur ce téléphone, pas encore transmis :',
              'Kept on this phone, not sent yet:',
            )}
          </p>
          {waiting.slice(-mostShown).map((reading) => (
            <p key={reading.client_id}>{line(reading)}</p>
          ))}
          {waiting.length > mostShown && <p>+ {waiting.length - mostShown}</p>}
        </InfoNote>
      )}
    </>
  );
}

const mostShown = 5;
