import { useQuery } from '@tanstack/react-query';
import IcOutlineEmergency from '~icons/ic/outline-emergency';
import { professionalWorklistProvider } from '../../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { goTo } from '../../../core/navigation/page_stack';
import { sharedWork } from '../../../core/state/shared_work';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { PageRow } from '../../../core/ui/lists/page_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { WorklistItemCard } from './worklist_item_card';

/** Everything that waits for the professional, in the order in which the backend lists it. */
export function WorklistScreen() {
  const pickLocalized = usePickLocalized();
  const worklist = useQuery({ ...professionalWorklistProvider, ...sharedWork });
  const { data: access } = useQuery(workspaceAccessProvider);
  const isRefused = !worklist.data && worklist.errorUpdateCount > 0;
  if (isRefused && access && !access.verifiedProfessional && access.organisations.length > 0)
    return <NotForOrganisations />;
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
          <CardColumns inRows>
            {items.map((item) => (
              <WorklistItemCard key={`${item.kind} ${item.itemId}`} item={item} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      {!worklist.isPending && access?.eligibleResponder && (
        <Availability isAvailable={access.responderAvailable} />
      )}
    </SimplePage>
  );
}

/** Whoever isn't available hears of no emergency; here is where she looks for them. */
function Availability({ isAvailable }: { isAvailable: boolean }) {
  const pickLocalized = usePickLocalized();
  return (
    <PageRow
      to="/pro/responder"
      leading={<IcOutlineEmergency />}
      title={pickLocalized("Répondant d'urgence", 'Emergency responder')}
      subtitle={
        isAvailable ? pickLocalized('Disponible', 'Available') : pickLocalized('Indisponible', 'Unavailable')
      }
    />
  );
}

/** Notifications lead an organisation's account here too, such as that of an emergency on its way to a hospital. */
function NotForOrganisations() {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Mes tâches', 'My tasks')}>
      <EmptyNote
        hint={pickLocalized(
          "Ce que votre organisation a à faire se trouve à l'accueil.",
          'What your organisation has to do is on the home page.',
        )}
        action={<TonalButton label={pickLocalized('Accueil', 'Home')} onPress={() => goTo('/')} />}
      >
        {pickLocalized(
          'Chaque soignant trouve ses tâches ici, sur son propre compte.',
          'Each health worker finds their tasks here, on their own account.',
        )}
      </EmptyNote>
    </SimplePage>
  );
}
