import { useInfiniteQuery } from '@tanstack/react-query';
import type { TimelineRow } from '../../../../contract/record/record';
import { useActivePatientId } from '../../../core/account/active_patient';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { MoreRows } from '../../../core/ui/lists/more_rows';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { entrySources, entryTypes, timelineProvider } from './timeline';

/** The record of whoever the person acts for, entry by entry. */
export function TimelinePage() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  return (
    <SimplePage title={pickLocalized('Mon dossier médical', 'My medical record')} extra={<ActingForBanner />}>
      {patientId && <Timeline key={patientId} patientId={patientId} />}
    </SimplePage>
  );
}

function Timeline({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const timeline = useInfiniteQuery(timelineProvider(patientId));
  const { data, error, isFetching, isFetchingNextPage, isFetchNextPageError, refetch } = timeline;
  const savedAt = data?.pages[0]?.savedAt ?? null;
  return (
    <>
      <OfflineCopyBanner savedAt={savedAt} busy={isFetching} onRetry={refetch} />
      <AsyncContent
        of={{
          data: data?.pages.flatMap((page) => page.data.rows),
          // What concerns only the older ones stands at the end of the list.
          error: isFetchNextPageError ? null : error,
          isFetching: isFetching && !isFetchingNextPage,
          refetch,
        }}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          'Votre dossier ne contient encore aucun élément.',
          'Your record does not contain any entries yet.',
        )}
      >
        {(rows) => (
          <>
            <Card>
              {rows.map((row) => (
                <TimelineEntry key={`${row.entry_type} ${row.entry_id}`} row={row} />
              ))}
            </Card>
            {savedAt && (
              <TextButton
                label={pickLocalized('Afficher plus', 'Show more')}
                busy={isFetching}
                onPress={refetch}
              />
            )}
            <MoreRows of={timeline} />
          </>
        )}
      </AsyncContent>
    </>
  );
}

/** Why an entry no longer counts; it stays in the record all the same. */
function correction(pickLocalized: PickLocalized, status: string | null): string | null {
  if (status === 'ENTERED_IN_ERROR') return pickLocalized('Erreur de saisie', 'Entered in error');
  if (status === 'SUPERSEDED') {
    return pickLocalized('Remplacé par une version corrigée', 'Replaced by a corrected version');
  }
  return null;
}

function TimelineEntry({ row }: { row: TimelineRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const corrected = correction(pickLocalized, row.status);
  return (
    <ListRow
      leading={entryTypes.icon(row.entry_type)}
      tone={corrected ? 'grey' : entryTypes.tone(row.entry_type)}
      title={corrected ? <s>{row.label}</s> : row.label}
      subtitle={[
        entryTypes.label(pickLocalized, row.entry_type),
        format.date(row.occurred_at),
        entrySources.label(pickLocalized, row.source),
        corrected,
      ]
        .filter(Boolean)
        .join(' · ')}
    />
  );
}
