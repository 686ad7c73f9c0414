import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { keptQueue } from '../../../core/offline/kept_queue';
import type { Wording } from '../../../core/text/wording';
import type { WaitingDose } from './dose_outbox';

/** What was recorded without a network, and the backend hasn't kept. */
export interface RefusedDose extends WaitingDose {
  /** Somebody else has recorded the same dose: it may have been taken twice. */
  isSecond: boolean;
}

/** What its author does about it. */
export function adviceOn({ isSecond, reason }: Pick<RefusedDose, 'isSecond' | 'reason'>): Wording {
  if (!isSecond) {
    return [
      "N'a pas pu être noté : le traitement a changé, ou l'heure de ce téléphone était fausse.",
      'Could not be recorded: the treatment has changed, or the clock of this phone was wrong.',
    ];
  }
  return reason == null
    ? [
        "Quelqu'un d'autre a noté la même prise. Si elle a été donnée deux fois, demandez conseil à un médecin ou à un pharmacien maintenant.",
        'Somebody else has recorded the same dose. If it was given twice, ask a doctor or a pharmacist for advice now.',
      ]
    : [
        "Quelqu'un d'autre avait déjà noté cette prise : voyez ensemble si elle a été prise.",
        'Somebody else had already recorded this dose: check together whether it was taken.',
      ];
}

/** What its author still has to hear. */
export const refusedDoses = keptQueue<RefusedDose>('tuvela.refused_doses.v1');

const refusedDosesProvider = queryOptions({
  queryKey: ['refused_doses'],
  queryFn: () => refusedDoses.read(),
  staleTime: 0,
});

export function useRefusedDoses(): readonly RefusedDose[] {
  const holders = useQueryClient();
  useEffect(
    () => refusedDoses.onChange(() => void holders.invalidateQueries(refusedDosesProvider)),
    [holders],
  );
  return useQuery(refusedDosesProvider).data ?? [];
}
