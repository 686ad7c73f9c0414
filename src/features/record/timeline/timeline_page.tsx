import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { useActivePatientId } from '../../../core/account/active_patient';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { shownSince } from '../../../core/offline/shown_since';
import { keepNewestPage } from '../../../core/state/newest_page';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { MoreRows } from '../../../core/ui/lists/more_rows';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { timelineProvider } from './timeline';
import { TimelineEntry } from './timeline_entry';

/** The record of whoever the person acts for, entry by entry. */
export function TimelinePage() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  return (
    <SimplePage title={pickLocalized('Mon dossier médical', 'My medical record')} extra={<ActingForBanner />}>
      {patientId ? <Timeline key={patientId} patientId={patientId} /> : <OwnRecord />}
    </SimplePage>
  );
}

function Timeline({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const provider = timelineProvider(patientId);
  const timeline = useInfiniteQuery(provider);
  const holders = useQueryClient();
  useWhileOpen(() => () => keepNewestPage(holders, provider.queryKey));
  const { data, error, isFetching, isFetchingNextPage, isFetchNextPageError, refetch } = timeline;
  const copiedAt = isFetchNextPageError ? null : shownSince(timeline);
  const savedAt = data?.pages[0]?.savedAt ?? copiedAt;
  return (
    <>
      <OfflineCopyBanner savedAt={savedAt} busy={isFetching} onRetry={refetch} />
      <AsyncContent
        of={{
          data: data?.pages.flatMap((page) => page.data.rows),
          // What concerns only the older ones stands at the end of the list.
          error: isFetchNextPageError || copiedAt ? null : error,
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
            {rows.map((row) => (
              <TimelineEntry key={`${row.entry_type} ${row.entry_id}`} row={row} />
            ))}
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
