import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import type { TimelineRow } from '../../../contract/record/record';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { Card } from '../../core/ui/lists/card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { TimelineEntry } from '../record/timeline/timeline_entry';

/** So that what stands below is found as well. */
const fewRows = 8;

/** The newest entries of a patient's record. */
export function RecordEntries({ of: record }: { of: UseQueryResult<TimelineRow[]> }) {
  const pickLocalized = usePickLocalized();
  const [isWhole, setWhole] = useState(false);
  return (
    <section>
      <SectionTitle title={pickLocalized('Dossier du patient', "Patient's record")} />
      <Card>
        <AsyncContent
          of={record}
          isEmpty={(rows) => rows.length === 0}
          empty={pickLocalized(
            'Ce dossier ne contient encore aucun élément.',
            'This record does not contain any entries yet.',
          )}
        >
          {(rows) => (
            <>
              {rows.slice(0, isWhole ? undefined : fewRows).map((row) => (
                <TimelineEntry key={`${row.entry_type} ${row.entry_id}`} row={row} short />
              ))}
              {!isWhole && rows.length > fewRows && (
                <TextButton
                  label={pickLocalized('Afficher plus', 'Show more')}
                  onPress={() => setWhole(true)}
                />
              )}
            </>
          )}
        </AsyncContent>
      </Card>
    </section>
  );
}
