import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useUnsavedPages } from '../../../core/form/unsaved_answers';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { patientOfPage } from './bedside_notes';

const patientCareView = lazyPage(async () => (await import('./patient_care_view')).PatientCareView);

/** Leads to what was written at a bed and isn't saved, also when the patient has left the ward since. */
export function WaitingNotes() {
  const pickLocalized = usePickLocalized();
  return [...useUnsavedPages()].map(([page, label]) => {
    const patientId = patientOfPage(page);
    return (
      patientId && (
        <ListRow
          key={page}
          leading={<IcOutlineEditNote />}
          tone="orange"
          title={pickLocalized('Notes non enregistrées', 'Unsaved notes')}
          subtitle={label}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => void pushView(patientCareView({ patientId, label }))}
        />
      )
    );
  });
}
