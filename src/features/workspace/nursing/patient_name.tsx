import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { usePickLocalized } from '../../../core/text/language';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { bedsidePage } from './bedside_notes';

/** Whose bed has notes that this phone still holds back. */
export function useUnsavedBedsides(): (patientId: string) => boolean {
  const pages = useUnsavedPages();
  return (patientId) => pages.has(bedsidePage(patientId));
}

/** In a list: without the mark nobody would find again what she couldn't save. */
export function PatientName({ label, isUnsaved }: { label: string; isUnsaved: boolean }) {
  const pickLocalized = usePickLocalized();
  if (!isUnsaved) return label;
  return (
    <>
      {label} <StatusChip label={pickLocalized('Notes non enregistrées', 'Unsaved notes')} tone="orange" />
    </>
  );
}
