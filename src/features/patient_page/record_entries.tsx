import type { UseQueryResult } from '@tanstack/react-query';
import type { TimelineRow } from '../../../contract/record/record';
import { usePickLocalized } from '../../core/text/language';
import { Card } from '../../core/ui/lists/card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { TimelineEntry } from '../record/timeline/timeline_entry';

/** The newest entries of a patient's record. */
export function RecordEntries({ of: record }: { of: UseQueryResult<TimelineRow[]> }) {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <SectionTitle title={pickLocalized('Mon dossier médical', 'My medical record')} />
      <Card>
        <AsyncContent
          of={record}
          isEmpty={(rows) => rows.length === 0}
          empty={pickLocalized(
            'Votre dossier ne contient encore aucun élément.',
            'Your record does not contain any entries yet.',
          )}
        >
          {(rows) =>
            rows.map((row) => <TimelineEntry key={`${row.entry_type} ${row.entry_id}`} row={row} short />)
          }
        </AsyncContent>
      </Card>
    </section>
  );
}
