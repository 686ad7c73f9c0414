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

/** The first try gets no answer; then the prescription is opened and has so much left. */
function loseFirstAnswer(left: number): void {
  callAppRpc.mockImplementation(async (name: string) => {
    if (name === 'pharmacy_open_prescription') return { items: [{ ...item, remaining: left }] };
    sent += 1;
    if (sent === 1) throw new TypeError('Failed to fetch');
    return null;
  });
}

beforeEach(() => {
  sent = 0;
});

test.each([
  ['the first try had arrived', 0.30000000000000004, 'RECORDED', 1],
  ['somebody else has sold of it', 0.2, 'CHANGED', 1],
  ['nothing had arrived', 0.4, 'RECORDED', 2],
])('after a lost answer: %s', async (_what, left, outcome, requests) => {
  loseFirstAnswer(left);
  const dispensing = new Dispensing('pharmacy', 'code', item);
  await expect(dispensing.dispense(line)).rejects.toThrow('Failed to fetch');
  expect(dispensing.isUncertain).toBe(true);
  await expect(dispensing.dispense(line)).resolves.toBe(outcome);
  expect(sent).toBe(requests);
});
