import { beforeEach, expect, test, vi } from 'vitest';
import { Dispensing } from './dispensing';

const { callAppRpc } = vi.hoisted(() => ({ callAppRpc: vi.fn() }));
vi.mock('../../../core/backend/backend', () => ({ callAppRpc }));

const item = {
  item_id: 'line',
  medication_name: 'Paracétamol',
  strength: null,
  form: null,
  dose_text: null,
  remaining: 0.4,
};
const line = { product_id: 'product', lot_id: 'lot', quantity: 0.1 };
let sent = 0;

/** The first try fails; then the prescription is opened and has so much left. */
function failFirst(left: number, failure: unknown): void {
  callAppRpc.mockImplementation(async (name: string) => {
    if (name === 'pharmacy_open_prescription') return { items: [{ ...item, remaining: left }] };
    sent += 1;
    if (sent === 1) throw failure;
    return null;
  });
}

beforeEach(() => {
  sent = 0;
});

const noAnswer = { message: 'TypeError: Failed to fetch', code: '' };
const refusal = { message: 'INSUFFICIENT_STOCK', code: 'P0001' };

test.each([
  ['the first try had arrived', noAnswer, 0.30000000000000004, 'RECORDED', 1],
  ['somebody else has sold of it', noAnswer, 0.2, 'CHANGED', 1],
  ['nothing had arrived', noAnswer, 0.4, 'RECORDED', 2],
  // What is missing was sold by a colleague: this one must be asked for again.
  ['it was refused', refusal, 0.3, 'RECORDED', 2],
])('after a first try: %s', async (_what, failure, left, outcome, requests) => {
  failFirst(left, failure);
  const dispensing = new Dispensing('pharmacy', 'code', item);
  await expect(dispensing.dispense(line)).rejects.toBe(failure);
  expect(dispensing.hasFailed).toBe(true);
  await expect(dispensing.dispense(line)).resolves.toBe(outcome);
  expect(sent).toBe(requests);
});
