import { usePickLocalized } from '../../../core/text/language';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { readSharedRecords } from './conferences';
import { SharedPatientSummaryCard } from './shared_patient_summary_card';
import styles from './shared_records_page.module.css';

/** The records that are shown to a conference. Their owners are told who reads them, and can end it at any time. */
export function SharedRecordsPage({ conversationId }: { conversationId: string }) {
  const pickLocalized = usePickLocalized();
  const records = useReadAtOpening('conference_patient_records', () => readSharedRecords(conversationId), {
    every: 30_000,
  });
  return (
    <SimplePage title={pickLocalized('Dossiers présentés', 'Shared records')}>
      <AsyncContent
        of={records}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized("Aucun dossier demandé pour l'instant.", 'No patient record requested yet.')}
      >
        {(rows) => (
          // biome-ignore lint/a11y/noNoninteractiveTabindex: there is nothing else from which the keyboard could scroll
          <div className={styles.records} tabIndex={0}>
            {rows.map((shared, index) => (
              <SharedPatientSummaryCard key={index} shared={shared} />
            ))}
          </div>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
