import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import { keptQueue } from '../../core/offline/kept_queue';
import { withTimeLimit } from '../../core/platform/time_limit';
import { usePickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled } from '../../core/text/wording';
import type { AnsweredReading } from '../../features/measurements/readings/measurement_outbox';
import { PromptCard } from './prompt_card';
import { type OwnedReading, placeOfReading, useNamesOf } from './reading_places';
import { openTile } from './tool_grid';

const queue = keptQueue<AnsweredReading>('tuvela.refused_readings.v1');

const concerning = ['Mesure préoccupante', 'Concerning reading', 'red'] as const;

/** What a reading means that was sent later, the gravest first. */
const news = vocabulary({
  FEVER_IN_TREATMENT: concerning,
  URGENT_VALUE: concerning,
  SEEN_TODAY: concerning,
  ALERT_RAISED: concerning,
  REFUSED: ['Mesure refusée', 'Reading refused', 'red'],
  SEEN_SOON: ['Mesure inhabituelle', 'Unusual reading', 'orange'],
  ISOLATED_BREACH_REMEASURE: ['Mesure à reprendre', 'Reading to take again', 'orange'],
});

const codes = Object.keys(news.options);

/** In milliseconds. Without a network a file that isn't on the phone comes only once it is back. */
const longestWait = 3_000;

/** By what this phone knows as well; without the file for that, by the backend's word alone. */
const asTheirPageSays = (
  readings: AnsweredReading[],
): Promise<(OwnedReading & { evaluation?: string | null })[]> =>
  withTimeLimit(import('../../features/measurements/readings/readings_here'), longestWait).then(
    ({ judgeAnswered }) => judgeAnswered(readings),
    () => readings,
  );

/** The gravest of each patient. */
export const answeredProvider = queryOptions({
  queryKey: ['answered_readings'],
  async queryFn() {
    const read = await queue.read();
    const judged = read.length > 0 ? await asTheirPageSays(read) : [];
    const answered = judged.map((reading) => ({ ...reading, code: reading.evaluation || 'REFUSED' }));
    const gravestFirst = answered.sort((one, other) => codes.indexOf(one.code) - codes.indexOf(other.code));
    const firstOf = (patientId: string) => gravestFirst.find(({ _patient }) => _patient === patientId);
    return gravestFirst.filter((reading) => reading === firstOf(reading._patient));
  },
  staleTime: 0,
});

/** Tells of whom a reading was refused, or means something, while nobody was looking. */
export function AnsweredReadingsCard() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { data: answered = [] } = useQuery(answeredProvider);
  const nameOf = useNamesOf(answered);
  useEffect(() => queue.onChange(() => void holders.invalidateQueries(answeredProvider)), [holders]);
  return answered.map((reading) => {
    const { code } = reading;
    return (
      <PromptCard
        key={reading._patient}
        icon={<IcOutlineMonitorHeart />}
        tone={news.tone(code)}
        title={labelled(pickLocalized, news.wording(code), nameOf(reading))}
        subtitle={pickLocalized("Voyez ce qu'il faut faire.", 'See what to do.')}
        onPress={() => openTile(placeOfReading(reading))}
      />
    );
  });
}
