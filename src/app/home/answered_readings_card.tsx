import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import { keptQueue } from '../../core/offline/kept_queue';
import { usePickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled } from '../../core/text/wording';
import { PromptCard } from './prompt_card';
import { type OwnedReading, placeOfReading, useNamesOf } from './reading_places';
import { openTile } from './tool_grid';

interface AnsweredReading extends OwnedReading {
  evaluation?: string | null;
}

const queue = keptQueue<AnsweredReading>('tuvela.refused_readings.v1');

const concerning = ['Mesure préoccupante', 'Concerning reading', 'red'] as const;

/** What the backend has said of a reading that was sent later, the gravest first. */
const news = vocabulary({
  URGENT_VALUE: concerning,
  ALERT_RAISED: concerning,
  REFUSED: ['Mesure refusée', 'Reading refused', 'red'],
  ISOLATED_BREACH_REMEASURE: ['Mesure à reprendre', 'Reading to take again', 'orange'],
});

const codes = Object.keys(news.options);

/** The gravest of each patient. */
export const answeredProvider = queryOptions({
  queryKey: ['answered_readings'],
  async queryFn() {
    const answered = (await queue.read()).map((reading) => ({
      ...reading,
      code: reading.evaluation || 'REFUSED',
    }));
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
