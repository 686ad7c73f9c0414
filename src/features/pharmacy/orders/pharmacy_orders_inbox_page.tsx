import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { useNoScans } from '../../../core/ui/fields/scanner_typing';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { PharmacyOrderCard } from './pharmacy_order_card';
import { pharmacyOrdersInboxProvider } from './pharmacy_orders';

/** What patients have ordered, and what the pharmacy does about it. */
export function PharmacyOrdersInboxPage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  // A prescription that is scanned meanwhile must not answer an order.
  useNoScans();
  const orders = useQuery(pharmacyOrdersInboxProvider(organisationId));
  return (
    <SimplePage title={pickLocalized('Commandes', 'Orders')} onRefresh={orders.refetch} wide>
      <AsyncContent
        of={orders}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune commande.', 'No order.')}
        emptyHint={pickLocalized(
          'Les commandes des patients apparaissent ici.',
          "Patients' orders appear here.",
        )}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((order, place) => (
              <PharmacyOrderCard key={order.id} order={order} organisationId={organisationId} place={place} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
