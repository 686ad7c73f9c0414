import { useQuery } from '@tanstack/react-query';
import { professionalWorklistProvider } from '../../../core/account/professional_worklist';
import { usePickLocalized } from '../../../core/text/language';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { sharedWork } from '../shared_work';
import { WorklistItemCard } from './worklist_item_card';

/** Everything that waits for the professional, in the order in which the backend lists it. */
export function WorklistScreen() {
  const pickLocalized = usePickLocalized();
  const worklist = useQuery({ ...professionalWorklistProvider, ...sharedWork });
  return (
    <SimplePage title={pickLocalized('Mes tâches', 'My tasks')} onRefresh={() => worklist.refetch()} wide>
      <AsyncContent
        of={worklist}
        isEmpty={(items) => items.length === 0}
        empty={pickLocalized('Rien en attente.', 'Nothing pending.')}
        emptyHint={pickLocalized(
          'Les urgences, les alertes et les demandes qui attendent votre action apparaissent ici.',
          'Emergencies, alerts and requests that need your action appear here.',
        )}
      >
        {(items) => (
          <CardColumns>
            {items.map((item) => (
              <WorklistItemCard key={`${item.kind} ${item.itemId}`} item={item} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
