import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../core/text/language';
import { CardColumns } from '../../core/ui/lists/card_columns';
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
      wide
    >
      <AsyncContent
        of={requests}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune demande.', 'No request.')}
        emptyHint={pickLocalized(
          "Les patients qui vous choisissent comme médecin s'affichent ici.",
          'Patients who choose you as their doctor appear here.',
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((request) => (
              <FollowRequestCard key={request.id} request={request} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
