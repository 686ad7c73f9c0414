import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { FollowRequestCard } from './follow_request_card';
import { incomingFollowRequestsProvider } from './follow_requests';

/** Whom patients ask to follow them: the doctor's side. */
export function FollowRequestsScreen() {
  const pickLocalized = usePickLocalized();
  const requests = useQuery(incomingFollowRequestsProvider);
  return (
    <SimplePage
      title={pickLocalized('Demandes de suivi', 'Follow-up requests')}
      onRefresh={() => requests.refetch()}
    >
      <AsyncContent
        of={requests}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune demande.', 'No request.')}
      >
        {(rows) => rows.map((request) => <FollowRequestCard key={request.id} request={request} />)}
      </AsyncContent>
    </SimplePage>
  );
}
