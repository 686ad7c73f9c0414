import type { ReactNode } from 'react';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { type NotesKind, patientOfPage } from './bedside_notes';

interface WaitingNotesProps {
  kind: NotesKind;
  /** The page on which they are written. */
  view: (patient: { patientId: string; label: string }) => ReactNode;
}

/** Leads to what was written about patients and isn't saved, also when somebody has left the ward since. */
export function WaitingNotes({ kind, view }: WaitingNotesProps) {
  const pickLocalized = usePickLocalized();
  const labels = new Map(
    [...useUnsavedPages()].flatMap(([page, label]) => {
      const patientId = patientOfPage(page, [kind]);
      return patientId ? [[patientId, label]] : [];
    }),
  );
  return [...labels].map(([patientId, label]) => (
    <ListRow
      key={patientId}
      leading={<IcOutlineEditNote />}
      tone="orange"
      title={pickLocalized('Notes non enregistrées', 'Unsaved notes')}
      subtitle={label}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => void pushView(view({ patientId, label }))}
    />
  ));
}
