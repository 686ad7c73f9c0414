import type { PharmacyOrderRow } from '../../../../contract/pharmacy/orders';
import { usePickLocalized } from '../../../core/text/language';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { isNew } from './order_steps';
import { PharmacyOrderCard } from './pharmacy_order_card';

export interface OrdersProps {
  orders: readonly PharmacyOrderRow[];
  organisationId: string;
}

/** Those that somebody waits for an answer to; nothing when there are none. */
export function NewOrders({ orders, organisationId }: OrdersProps) {
  const pickLocalized = usePickLocalized();
  const waiting = orders.filter(isNew);
  return (
    waiting.length > 0 && (
      <section>
        <SectionTitle title={pickLocalized('Attend votre réponse', 'Awaits your answer')} />
        <OrderCards orders={waiting} organisationId={organisationId} />
      </section>
    )
  );
}

export const OrderCards = ({ orders, organisationId }: OrdersProps) => (
  <CardColumns>
    {orders.map((order, place) => (
      <PharmacyOrderCard key={order.id} order={order} organisationId={organisationId} place={place} />
    ))}
  </CardColumns>
);
