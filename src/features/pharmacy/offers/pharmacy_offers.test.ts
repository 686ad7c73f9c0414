import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import type { PharmacyOfferRow, SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import type { OrderStatus } from '../../../../contract/pharmacy/orders';
import { frenchText } from '../../../core/text/wording';
import { explainOrder, orderedAgain, orderFromPharmacy } from './pharmacy_offers';

const callAppRpc = vi.hoisted(() => vi.fn());
vi.mock('../../../core/backend/backend', () => ({ callAppRpc }));

const item = (item_id: string, name: string, product_name: string | null) => ({
  item_id,
  name,
  product_name,
  quantity: 1,
  unit_price_minor: null,
  line_total_minor: null,
  available: true,
});
const offer = {
  org_id: 'o',
  name: 'Pharmacie A',
  zone_label: null,
  address: null,
  available_count: 2,
  items_count: 2,
  currency: null,
  total_minor: null,
  items: [item('1', 'Amoxicilline', 'Amoxilembe'), item('2', 'Paracétamol', null)],
};
const order = (pharmacy: string, status: OrderStatus, ...items: string[]): SentOrderRow => ({
  mode: 'PICKUP',
  pharmacy,
  status,
  items,
  note: null,
});

test.each<[string, SentOrderRow, string[], string[]]>([
  ['on its way', order('Pharmacie A', 'OUT_FOR_DELIVERY', 'Amoxicilline'), ['1', '2'], ['Amoxicilline']],
  ['named as it is sold', order('Pharmacie A', 'SUBMITTED', 'Amoxilembe'), ['1'], ['Amoxicilline']],
  ['not asked for now', order('Pharmacie A', 'SUBMITTED', 'Amoxicilline'), ['2'], []],
  ['declined', order('Pharmacie A', 'REJECTED', 'Amoxicilline'), ['1'], []],
  ['from another pharmacy', order('Pharmacie B', 'SUBMITTED', 'Amoxicilline'), ['1'], []],
])('an earlier order that is %s', (_, earlier, asked, again) => {
  expect(orderedAgain([earlier], offer, asked)).toEqual(again);
});

test('nothing is ordered at a price that she hasn’t read, and what is sold out has no new price', async () => {
  const priced = (...totals: number[]): PharmacyOfferRow => ({
    ...offer,
    currency: 'CDF',
    items: offer.items.map((item, index) => {
      const line_total_minor = totals[index] ?? null;
      return { ...item, line_total_minor, available: line_total_minor !== null };
    }),
  });
  let now = priced(15_000, 5_000);
  callAppRpc.mockImplementation(async (name: string) => {
    if (name === 'create_pharmacy_order') return null;
    return name === 'prescription_activity' ? { orders: [] } : { offers: [now] };
  });
  const order = orderFromPharmacy(new QueryClient(), priced(10_000, 5_000));
  const outcomeOf = (...p_items: string[]) =>
    order({
      p_prescription: 'p',
      p_org: offer.org_id,
      p_items,
      p_delivery_mode: 'PICKUP',
      p_zone: null,
      p_address: null,
      p_phone: null,
    }).then(
      () => 'sent',
      (failure) => frenchText(explainOrder(failure)).replaceAll(/\s/g, ' '),
    );
  expect(await outcomeOf('1', '2')).toContain('Le total a changé : 200');
  expect(await outcomeOf('1')).toContain('Le total a changé : 150');
  expect(await outcomeOf('1')).toBe('sent');
  now = priced(15_000);
  expect(await outcomeOf('1', '2')).toBe('sent');
});
