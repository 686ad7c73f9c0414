import { useQuery } from '@tanstack/react-query';
import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { keptQueue } from '../../../core/offline/kept_queue';
import { useWording, type Wording } from '../../../core/text/wording';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { patientOfPage } from './bedside_notes';

const readings = keptQueue<{ _patient: string }>('tuvela.bedside_outbox.v1');

const unsavedNotes: Wording = ['Notes non enregistrées', 'Unsaved notes'];
const unsentReadings: Wording = ['Constantes pas encore envoyées', 'Vital signs not sent yet'];

/** What this phone still holds back of a patient's: written at her bed or about her pregnancy, or taken there. */
export function useUnsavedBedsides(): (patientId: string) => Wording | null {
  const notes = new Set([...useUnsavedPages().keys()].map((page) => patientOfPage(page)));
  const { data: waiting = [] } = useQuery({
    queryKey: ['bedside_readings'],
    queryFn: () => readings.read(),
    staleTime: 0,
  });
  return (patientId) => {
    if (notes.has(patientId)) return unsavedNotes;
    return waiting.some(({ _patient }) => _patient === patientId) ? unsentReadings : null;
  };
}

/** In a list: without the mark nobody would find again what she couldn't save. */
export function PatientName({ label, unsaved }: { label: string; unsaved: Wording | null }) {
  const text = useWording();
  if (!unsaved) return label;
  return (
    <>
      {label} <StatusChip label={text(unsaved)} tone="orange" />
    </>
  );
}
