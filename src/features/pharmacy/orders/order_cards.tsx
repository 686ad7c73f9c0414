import type { PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { usePickLocalized } from '../../../core/text/language';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { isFinished, isNew } from './order_steps';
import { PharmacyOrderCard } from './pharmacy_order_card';

export interface OrdersProps {
  orders: readonly PharmacyOrderRow[];
  organisationId: string;
}

/** Those that somebody waits for: first an answer, then the medicines. Nothing when there are none. */
export function OpenOrders({ orders, organisationId }: OrdersProps) {
  const pickLocalized = usePickLocalized();
  const sections = [
    [pickLocalized('Attend votre réponse', 'Awaits your answer'), orders.filter(isNew)],
    [pickLocalized('En cours', 'In progress'), orders.filter((order) => !isNew(order) && !isFinished(order))],
  ] as const;
  return sections.map(
    ([title, open]) =>
      open.length > 0 && (
        <section key={title}>
          <SectionTitle title={title} />
          <OrderCards orders={open} organisationId={organisationId} />
        </section>
      ),
  );
}

export const OrderCards = ({ orders, organisationId }: OrdersProps) => (
  <CardColumns>
    {orders.map((order, place) => (
      <PharmacyOrderCard key={order.id} order={order} organisationId={organisationId} place={place} />
    ))}
  </CardColumns>
);
