import { expect, test, vi } from 'vitest';
import type { SentOrderRow } from '../../../../contract/pharmacy/my_prescriptions';
import { orderedAgain } from './pharmacy_offers';

vi.mock('../../../core/backend/backend', () => ({}));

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
const order = (pharmacy: string, status: string, ...items: string[]): SentOrderRow => ({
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
