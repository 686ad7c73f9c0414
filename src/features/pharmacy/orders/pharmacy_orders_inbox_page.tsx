import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { useNoScans } from '../../../core/ui/fields/scanner_typing';
import { FoldedSection } from '../../../core/ui/lists/folded_section';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { OpenOrders, OrderCards, type OrdersProps } from './order_cards';
import { isFinished } from './order_steps';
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
        {(rows) => <Orders orders={rows} organisationId={organisationId} />}
      </AsyncContent>
    </SimplePage>
  );
}

function Orders({ orders, organisationId }: OrdersProps) {
  const pickLocalized = usePickLocalized();
  const finished = orders.filter(isFinished);
  return (
    <>
      <OpenOrders orders={orders} organisationId={organisationId} />
      {finished.length > 0 && (
        <FoldedSection title={pickLocalized('Terminées', 'Finished')} count={finished.length}>
          <OrderCards orders={finished} organisationId={organisationId} />
        </FoldedSection>
      )}
    </>
  );
}
