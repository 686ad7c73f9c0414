import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { isTimeLost } from '../../../core/offline/written_moment';
import { isOffline } from '../../../core/platform/network';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import type { Evaluation } from './evaluations';
import { isWithdrawn, judgeReading, judgeUnsent } from './judge_reading';
import {
  type AnsweredReading,
  BedsideOutbox,
  MeasurementOutbox,
  type MeasurementOutboxEntry,
  untoldAnswers,
} from './measurement_outbox';
import { measurementTypeLabel, takenReading } from './measurement_types';

/** Whoever has taken them: what is on this phone of a patient's readings is told on all pages about them. */
export const readingOutboxes = [MeasurementOutbox, BedsideOutbox];

export interface ReadingHere extends MeasurementOutboxEntry {
  /** What it says about the patient, as far as anybody has told. */
  evaluation?: Evaluation | null;
  isKnownHereAlone?: boolean;
}

async function readWaiting(patientId: string): Promise<MeasurementOutboxEntry[]> {
  const entries = await Promise.all(readingOutboxes.map((outbox) => outbox.read()));
  return entries.flat().filter(({ _patient }) => _patient === patientId);
}

const readAnswered = async (patientId: string) =>
  (await untoldAnswers.read()).filter(({ _patient }) => _patient === patientId);

/**
 * A patient reads what this phone knows as well, such as that she is pregnant, and nothing of a reading that has turned out
 * to be wrong since.
 */
export async function judgeAnswered(
  readings: readonly AnsweredReading[],
): Promise<(ReadingHere & Pick<AnsweredReading, 'reason'>)[]> {
  const judged = readings.map(async (reading) => {
    const { evaluation = null, _label: takenAtBed } = reading;
    if (evaluation == null || takenAtBed !== undefined) return reading;
    return (await isWithdrawn(reading)) ? [] : { ...reading, ...(await judgeReading(reading, evaluation)) };
  });
  return (await Promise.all(judged)).flat();
}

/** Whether there is anything to say of a patient's readings; what can't be read is no reason to wait. */
export const holdsReadings = async (patientId: string): Promise<boolean> =>
  Promise.all([readWaiting(patientId), readAnswered(patientId)]).then(
    (found) => found.flat().length > 0,
    () => false,
  );

/** What is just being sent has gone by then, and needs no word. */
const timeToSend = 2_000;

/** What of a patient's readings is only on this phone: on its way, or answered while nobody was looking. */
const readingsHereProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['readings_on_phone', patientId],
    async queryFn() {
      if ((await readWaiting(patientId)).length > 0 && !isOffline())
        await new Promise((resolve) => setTimeout(resolve, timeToSend));
      const waiting = await readWaiting(patientId);
      const judged = waiting.map(async (entry) => ({ ...entry, evaluation: await judgeUnsent(entry) }));
      return {
        waiting: await Promise.all(judged),
        answered: await judgeAnswered(await readAnswered(patientId)),
      };
    },
    staleTime: 0,
  });

/** The same, read again whenever it changes; undefined until it is known. */
export function useReadingsHere(patientId: string) {
  const holders = useQueryClient();
  useEffect(() => {
    const readAgain = () => void holders.invalidateQueries(readingsHereProvider(patientId));
    const ends = [...readingOutboxes, untoldAnswers].map(({ onChange }) => onChange(readAgain));
    return () => {
      for (const end of ends) end();
    };
  }, [holders, patientId]);
  return useQuery(readingsHereProvider(patientId)).data;
}

/** Readings that have something in common, such as those of one round. */
export const groupsOf = <Reading extends object>(
  readings: readonly Reading[],
  common: (reading: Reading) => unknown,
): Reading[][] =>
  [...new Set(readings.map(common))].map((value) => readings.filter((one) => common(one) === value));

export const roundsOf = <Reading extends MeasurementOutboxEntry>(readings: readonly Reading[]) =>
  groupsOf(readings, ({ measured_at }) => measured_at);

/** "Température 38.5 °C, Pouls 72 bpm · Hier à 10:25" */
export function useRoundText(): (round: readonly MeasurementOutboxEntry[]) => string {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (round) => {
    const readings = round.map(
      (reading) => `${measurementTypeLabel(pickLocalized, reading.type)} ${takenReading(reading)}`,
    );
    const [first] = round;
    if (!first) return '';
    const time = isTimeLost(first.measured_at, first)
      ? pickLocalized('heure inconnue', 'time unknown')
      : format.moment(first.measured_at);
    return `${readings.join(', ')} · ${time}`;
  };
}
