import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { toAppError } from '../../../core/errors/app_error';
import { failureSentence } from '../../../core/errors/refusal';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { InfoNote } from '../../../core/ui/facts/info_note';
import type { MeasurementOutboxEntry } from './measurement_outbox';
import { measurementsProvider } from './measurements';
import { readingOutboxes, roundsOf, useReadingsHere, useRoundText } from './readings_here';

const mostShown = 5;

/** So that nobody believes a reading to be with the clinic that isn't. */
export function UnsentReadings({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const roundText = useRoundText();
  const here = useReadingsHere(patientId);
  const { data: arrived = [] } = useQuery(measurementsProvider(patientId));
  const failures = readingOutboxes.map((outbox) => outbox.failures());
  useEffect(() => {
    for (const outbox of readingOutboxes) void outbox.flush().catch(() => {});
  }, []);

  // One that stands in the list of readings has arrived, though this phone may not have heard of it yet.
  const known = new Set(
    arrived.map(({ type, measuredAt, value }) => `${type} ${measuredAt.getTime()} ${value}`),
  );
  const waiting = (here?.waiting ?? []).filter(
    ({ type, measured_at, value }) => !known.has(`${type} ${Date.parse(measured_at)} ${value}`),
  );
  if (waiting.length === 0) return null;
  const rounds = roundsOf(waiting);
  const whyNot = waiting
    .flatMap(({ client_id }) => failures.map((known) => known[client_id]))
    .find((failure) => failure && toAppError(failure).kind !== 'network');
  const remove = (round: readonly MeasurementOutboxEntry[]) =>
    confirmAction({
      title: pickLocalized('Effacer ces valeurs ?', 'Delete these values?'),
      text: roundText(round),
      confirmLabel: pickLocalized('Effacer', 'Delete'),
      danger: true,
      act: async () => {
        for (const { client_id } of round) {
          for (const outbox of readingOutboxes) await outbox.discard(client_id);
        }
      },
    });
  return (
    <InfoNote icon={<IcRoundCloudOff />} tone="orange">
      <p>
        {pickLocalized('Gardé sur ce téléphone, pas encore transmis :', 'Kept on this phone, not sent yet:')}
      </p>
      {rounds.slice(-mostShown).map((round) => (
        <WhatAbout key={round[0]?.client_id} value={roundText(round)}>
          <p>{roundText(round)}</p>
          <TextButton label={pickLocalized('Effacer', 'Delete')} onPress={() => void remove(round)} />
        </WhatAbout>
      ))}
      {rounds.length > mostShown && <p>+ {rounds.length - mostShown}</p>}
      {whyNot !== undefined && <p>{text(failureSentence(whyNot))}</p>}
    </InfoNote>
  );
}
