import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import IcRoundEdit from '~icons/ic/round-edit';
import { callAppRpc, repeatable } from '../../../core/backend/backend';
import { push } from '../../../core/navigation/page_stack';
import { messageTickProvider } from '../../../core/push/message_tick';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { SearchField } from '../../../core/ui/fields/search_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { AppTopBar } from '../../../core/ui/pages/app_top_bar';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { AvailabilityToggle } from '../availability/availability_toggle';
import { ConversationSearchResults } from '../messages/conversation_search_results';
import { conversationSearchProvider, type InboxFilter, inboxProvider } from './inbox';
import { InboxList } from './inbox_list';

const pauseBetweenReads = 6_000;

/** The entry to everything that people write to each other. */
export function ConnectTab() {
  const pickLocalized = usePickLocalized();
  const inbox = useRefreshedInbox();
  const [filter, setFilter] = useState<InboxFilter>('ALL');
  const search = useSearch({ searchFor: conversationSearchProvider, fewestLetters: 2 });
  return (
    <>
      <AppTopBar
        title="Tuvela Connect"
        icons={
          <>
            <AvailabilityToggle />
            <IconButton
              label={pickLocalized('Nouvelle conversation', 'New conversation')}
              icon={<IcRoundEdit />}
              onPress={() => push('/connect-new')}
            />
          </>
        }
      />
      <PageBody onRefresh={inbox.refetch}>
        <SearchField
          label={pickLocalized('Rechercher dans mes conversations', 'Search my conversations')}
          {...search.field}
        />
        <SearchResults of={search} intro={<InboxList inbox={inbox} filter={filter} onFilter={setFilter} />}>
          {(hits) => <ConversationSearchResults hits={hits} />}
        </SearchResults>
        <BottomBar>
          <PrimaryButton
            label={pickLocalized('Nouvelle conversation', 'New conversation')}
            icon={<IcRoundEdit />}
            onPress={() => push('/connect-new')}
          />
        </BottomBar>
      </PageBody>
    </>
  );
}

/** Reads the list again as long as somebody sees it, and tells the backend that its messages have arrived. */
function useRefreshedInbox() {
  const inbox = useQuery({
    ...inboxProvider,
    refetchInterval: pauseBetweenReads,
    refetchOnWindowFocus: 'always',
  });
  const { refetch, dataUpdatedAt } = inbox;
  const tick = messageTickProvider();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new message is a reason, and so is coming back
  useEffect(() => {
    // A read that is under way would otherwise never end on a slow line.
    void refetch({ cancelRefetch: false });
  }, [tick, refetch]);
  useEffect(() => {
    if (dataUpdatedAt > 0) void repeatable(() => callAppRpc('ack_delivered_all')).catch(() => {});
  }, [dataUpdatedAt]);
  return inbox;
}
