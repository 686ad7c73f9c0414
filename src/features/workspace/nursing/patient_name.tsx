import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { keptQueue } from '../../../core/offline/kept_queue';
import { useWording, type Wording } from '../../../core/text/wording';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { patientOfPage } from './bedside_notes';

const readings = keptQueue<{ _patient: string }>('tuvela.bedside_outbox.v1');

const waitingProvider = queryOptions({
  queryKey: ['bedside_readings'],
  queryFn: () => readings.read(),
  staleTime: 0,
});

/** What this phone still holds back of a patient's. */
export interface Unsaved {
  what: Wording;
  /** It is sent by itself, also once she has left the ward. */
  isSentAlone: boolean;
}

const notes: Unsaved = { what: ['Notes non enregistrées', 'Unsaved notes'], isSentAlone: false };
const vitalSigns: Unsaved = {
  what: ['Constantes pas encore envoyées', 'Vital signs not sent yet'],
  isSentAlone: true,
};

/** What was written at a patient's bed or about her pregnancy, or taken there. */
export function useUnsavedBedsides(): (patientId: string) => Unsaved | null {
  const written = new Set([...useUnsavedPages().keys()].map((page) => patientOfPage(page)));
  const holders = useQueryClient();
  const { data: waiting = [] } = useQuery(waitingProvider);
  // They are sent while she looks at the list.
  useEffect(() => readings.onChange(() => void holders.invalidateQueries(waitingProvider)), [holders]);
  return (patientId) => {
    if (written.has(patientId)) return notes;
    return waiting.some(({ _patient }) => _patient === patientId) ? vitalSigns : null;
  };
}

/** In a list: without the mark nobody would find again what she couldn't save. */
export function PatientName({ label, unsaved }: { label: string; unsaved: Unsaved | null }) {
  const text = useWording();
  if (!unsaved) return label;
  return (
    <>
      {label} <StatusChip label={text(unsaved.what)} tone="orange" />
    </>
  );
}
