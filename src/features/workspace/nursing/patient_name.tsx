import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { usePickLocalized } from '../../../core/text/language';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { patientOfPage } from './bedside_notes';

/** About whom this phone still holds back what was written at her bed or about her pregnancy. */
export function useUnsavedBedsides(): (patientId: string) => boolean {
  const patients = new Set([...useUnsavedPages().keys()].map((page) => patientOfPage(page)));
  return (patientId) => patients.has(patientId);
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
