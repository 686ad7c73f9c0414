import { beforeEach, expect, test } from 'vitest';
import { seedUserId } from '../account/seeds';
import type { Caller } from '../engine/caller';
import { Clock } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables, type Tables } from '../tables';
import { moveOrder, pharmacyOrderProcedures, takeFromOrders } from './orders';
import { recordSale } from './sales';

const p_org = seedId('organisation PHARMACY');
const owner = seedUserId('PHARMACY');
let now: number;
let tables: Tables;
let world: World;
beforeEach(() => {
  now = Date.parse('2026-03-02T10:00:00Z');
  tables = createTables();
  world = new World(everything, tables, new Clock(() => now), new FileStore(tables));
  everything.sowSeeds(world);
});

const statusOf = (name: string) => tables.pharmacyOrders.get(seedId(`order ${name}`))?.status;
const timesTold = () =>
  tables.notifications.where(({ titleKey }) => titleKey === 'notifPharmacyOrderStatus').length;

test('nobody waits for medicines of an expired prescription, or of a pharmacy that was closed', () => {
  tables.patients.update(seedId('patient Astrid'), { userId: seedUserId('PATIENT') });
  const told = timesTold();
  now += 40 * 86_400_000;
  everything.goOn(world);
  const waiting = ['new', 'accepted', 'ready'];
  expect(waiting.map(statusOf)).toEqual(['CANCELLED', 'CANCELLED', 'CANCELLED']);
  expect(timesTold()).toBe(told + 3);
  expect(statusOf('on its way'), 'it left while the prescription held').toBe('OUT_FOR_DELIVERY');

  everything.decisions.suspend_application?.decide(p_org, world, {});
  everything.goOn(world);
  expect(statusOf('on its way')).toBe('CANCELLED');
  expect(timesTold()).toBe(told + 4);
});

/** Two medicines of one prescription, ordered from a pharmacy. */
function orderBoth(name: string, organisationId = p_org) {
  const lines = tables.prescriptionItems.where(({ medicationName }) =>
    ['Amlodipine', 'Hydrochlorothiazide'].includes(medicationName),
  );
  const { prescriptionId } = tables.prescriptionVersions.mustGet(lines[0]?.versionId ?? '');
  const items = lines.map(({ id, quantity }) => ({ itemId: id, quantity, unitPriceMinor: 100 }));
  tables.pharmacyOrders.insert({
    ...tables.pharmacyOrders.mustGet(seedId('order new')),
    id: seedId(`order ${name}`),
    prescriptionId,
    organisationId,
    items,
    totalMinor: items.reduce((sum, { quantity }) => sum + 100 * quantity, 0),
    status: 'READY',
    createdAt: world.clock.now(),
  });
  return lines;
}

test('of a prepared order only what was replaced falls away', () => {
  const [replaced, other] = orderBoth('both');
  takeFromOrders(world, replaced?.id ?? '');
  expect(tables.pharmacyOrders.get(seedId('order both'))).toMatchObject({
    // It lies packed with what was replaced.
    status: 'ACCEPTED',
    items: [{ itemId: other?.id }],
    totalMinor: 100 * (other?.quantity ?? 0),
  });
});

test('of two pharmacies that prepare the same, the second reads that it is needless, or what is left to hand over', () => {
  const [line] = orderBoth('here');
  orderBoth('there', seedId('another pharmacy'));
  now += 60_000;
  const versionId = line?.versionId ?? '';
  const sold = [{ itemId: line?.id ?? '', quantity: 12 }];
  recordSale(world, { organisationId: seedId('another pharmacy'), userId: owner }, versionId, sold);
  const caller = { mustWorkAt() {}, must() {}, mustBeSignedIn: () => owner } as unknown as Caller;
  const inbox = pharmacyOrderProcedures.pharmacy_orders_inbox({ p_org }, caller, tables, world);
  expect(inbox?.find(({ id }) => id === seedId('order here'))?.bought_elsewhere).toEqual([
    `${line?.medicationName} × 12`,
  ]);

  moveOrder(world, owner, seedId('order here'), 'COMPLETED', null);
  expect(statusOf('there')).toBe('CANCELLED');
});
