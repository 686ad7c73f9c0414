import type { UseQueryResult } from '@tanstack/react-query';
import { useOnboardingState } from '../../../core/account/onboarding';
import type { KeptCopy } from '../../../core/offline/kept_copy';
import { usePickLocalized } from '../../../core/text/language';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { filterInbox, type InboxFilter, type InboxRow } from './inbox';
import { InboxRowTile } from './inbox_row_tile';
import { useUnsent } from './unsent';

interface InboxListProps {
  inbox: UseQueryResult<KeptCopy<InboxRow[]>>;
  filter: InboxFilter;
  onFilter: (filter: InboxFilter) => void;
}

/** The conversations that pass the chosen filter. */
export function InboxList({ inbox, filter, onFilter }: InboxListProps) {
  const pickLocalized = usePickLocalized();
  const isPatient = useOnboardingState()?.isPatient ?? true;
  const unsent = useUnsent();
  const unread = filterInbox(inbox.data?.data ?? [], 'UNREAD').length;
  const unreadLabel = pickLocalized('Non lus', 'Unread');
  return (
    <>
      <ChoiceChips
        label={pickLocalized('Conversations à afficher', 'Conversations to show')}
        isLabelHidden
        options={[
          { value: 'ALL', label: pickLocalized('Tous', 'All') },
          { value: 'UNREAD', label: unread > 0 ? `${unreadLabel} ${unread}` : unreadLabel },
          ...(isPatient ? [] : [{ value: 'PATIENTS' as const, label: 'Patients' }]),
        ]}
        value={filter}
        onChange={onFilter}
      />
      <AsyncContent of={inbox}>
        {({ data, savedAt }) => {
          const rows = filterInbox(data, filter);
          return (
            <>
              <OfflineCopyBanner savedAt={savedAt} onRetry={inbox.refetch} busy={inbox.isFetching} />
              {rows.length === 0 ? (
                <EmptyNote
                  hint={
                    filter === 'ALL' &&
                    pickLocalized(
                      "Écrivez à un professionnel : votre conversation s'affiche ici.",
                      'Write to a professional: your conversation appears here.',
                    )
                  }
                >
                  {pickLocalized('Aucune conversation.', 'No conversations.')}
                </EmptyNote>
              ) : (
                <Card>
                  {rows.map((row) => (
                    <InboxRowTile key={row.id} row={row} unsent={unsent?.[row.id]} />
                  ))}
                </Card>
              )}
            </>
          );
        }}
      </AsyncContent>
    </>
  );
}
